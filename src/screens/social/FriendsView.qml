import QtQuick

// The second tab of the profile.
Item {
    id: root

    required property var vm
    property real lead: 0 // as that of the list
    readonly property Item list: list
    property alias inviteAlert: invite.data

    SearchLine {
        id: search

        parent: list.headerItem
        y: root.lead
        width: root.width
        text: root.vm.FriendSearchBarText
        onEdited: text => root.vm.FriendSearchBarText = text
        onSearched: root.vm.OnSearchFriendButtonPressed()
    }
    ScrollList {
        id: list

        anchors.fill: parent
        lead: root.lead + search.height + Theme.gap
        anchors.bottomMargin: invite.height + Theme.gap
        model: root.vm.FriendsList
        delegate: FriendsListEntryView { width: ListView.view.width }
    }
    Column {
        readonly property real room: invite.y - list.lead

        visible: !root.vm.HasFriends && room > 28
        y: list.lead + (room - height) / 2
        width: parent.width
        spacing: Theme.gap

        Medal {
            visible: parent.room > 170
            anchors.horizontalCenter: parent.horizontalCenter
            width: 84
            height: 84
            icon: "three-friends"
            tint: Theme.go
        }
        GameText {
            width: parent.width
            horizontalAlignment: Text.AlignHCenter
            text: Texts.of(root.vm.IsKnown ? "FriendsList.WantMoreFun" : "Loading")
        }
    }
    SlabButton {
        id: invite

        anchors.horizontalCenter: parent.horizontalCenter
        anchors.bottom: parent.bottom
        width: Math.min(parent.width, 280)
        wide: true
        icon: "share"
        text: Texts.of("FriendsList.InviteFriends")
        onClicked: root.vm.OnSendInviteButtonPressed()
    }
}
