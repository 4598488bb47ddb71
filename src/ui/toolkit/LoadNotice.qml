import QtQuick

// Stands where a page has nothing to show, and says why: it is on its way, it could not be had, or there is none.
//
//     LoadNotice { visible: list.count === 0; loading: view.vm.Loading; emptyText: Texts.of("Inbox.EmptyInbox") }
Column {
    id: root

    property var loading // a LoadingViewModel, or what stands in for it below
    property bool isLoading: loading ? loading.IsLoading : false
    property bool hasFailed: loading ? loading.HasFailed : false
    property string loadingText: Texts.of("Loading")
    property string emptyText
    property string icon

    signal retried

    z: 1 // the empty list that it speaks for may lie over it, and would take the tap
    anchors.centerIn: parent
    width: parent.width
    spacing: Theme.gap

    Medal {
        visible: root.icon !== ""
        anchors.horizontalCenter: parent.horizontalCenter
        width: 84
        height: 84
        icon: root.icon
        tint: Theme.map
        opacity: root.isLoading ? 0.5 : 1
    }
    GameText {
        width: parent.width
        horizontalAlignment: Text.AlignHCenter
        text: root.isLoading ? root.loadingText : root.hasFailed ? Texts.of("CouldNotLoad") : root.emptyText
    }
    SlabButton {
        visible: root.hasFailed && !root.isLoading
        anchors.horizontalCenter: parent.horizontalCenter
        wide: true
        tint: Theme.map
        text: Texts.of("Retry")
        onClicked: {
            if (root.loading) root.loading.OnRetryButtonPressed();
            root.retried();
        }
    }
}
