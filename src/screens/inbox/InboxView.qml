import QtQuick

// The third tab of the profile.
Item {
    id: root

    required property var vm
    property alias lead: list.lead
    readonly property Item list: list

    Timer {
        running: root.visible
        repeat: true
        triggeredOnStart: true
        interval: 60000
        onTriggered: root.vm.OnMinutePassed()
    }
    ScrollList {
        id: list

        anchors.fill: parent
        anchors.bottomMargin: more.visible ? more.height + Theme.gap : 0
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
    LoadNotice {
        visible: list.count === 0
        anchors.verticalCenterOffset: list.lead / 2
        icon: "envelope"
        isLoading: !root.vm.InboxIsEmpty && !root.vm.InboxRetryActive
        hasFailed: root.vm.InboxRetryActive
        emptyText: Texts.of("Inbox.EmptyInbox")
        onRetried: root.vm.OnInboxRetryButtonPressed()
    }
    SlabButton {
        id: more

        visible: root.vm.InboxRetryActive && list.count > 0
        anchors.horizontalCenter: parent.horizontalCenter
        anchors.bottom: parent.bottom
        wide: true
        tint: Theme.map
        text: Texts.of("Retry")
        onClicked: root.vm.OnInboxRetryButtonPressed()
    }
}
