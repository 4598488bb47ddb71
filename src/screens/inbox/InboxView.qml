import QtQuick

// The third tab of the profile.
Item {
    id: root

    required property var vm

    Timer {
        running: root.visible
        repeat: true
        interval: 60000
        onTriggered: root.vm.OnMinutePassed()
    }
    ScrollList {
        id: list

        anchors.fill: parent
        anchors.bottomMargin: retry.visible ? retry.height + Theme.gap : 0
        model: root.vm.InboxEntryList
        hasMore: root.vm.LoadMoreButtonActive
        onMore: root.vm.OnLoadMoreInboxItemsPressed()
        delegate: SwipeRow {
            required property var row

            width: ListView.view.width
            swipeable: row.CanBeSwipedAway
            icon: row.HoldsCrate ? "open-treasure-chest" : "trash-can"
            tint: row.HoldsCrate ? Theme.build : Theme.refusal
            onSwipedAway: row.RemoveInboxItem()

            Views {
                width: parent.width
                // Made once it is as wide as the list: a row that grows later makes the list begin anew, for ever.
                Component.onCompleted: viewModels = [row]
            }
        }
    }
    Column {
        visible: root.vm.InboxIsEmpty
        anchors.centerIn: parent
        width: parent.width
        spacing: Theme.gap

        Medal {
            anchors.horizontalCenter: parent.horizontalCenter
            width: 84
            height: 84
            icon: "envelope"
            tint: Theme.map
        }
        GameText {
            width: parent.width
            horizontalAlignment: Text.AlignHCenter
            text: Texts.of("Inbox.EmptyInbox")
        }
    }
    GameText {
        visible: root.vm.RetrievingInboxItems && list.count === 0
        anchors.centerIn: parent
        text: Texts.of("Loading", [], "Loading…")
    }
    SlabButton {
        id: retry

        visible: root.vm.InboxRetryActive
        anchors.horizontalCenter: parent.horizontalCenter
        anchors.bottom: parent.bottom
        wide: true
        tint: Theme.map
        text: Texts.of("Retry")
        onClicked: root.vm.OnInboxRetryButtonPressed()
    }
}
