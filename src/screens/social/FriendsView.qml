import QtQuick

// The second tab of the profile.
Item {
    id: root

    required property var vm
    property alias inviteAlert: invite.data

    SearchLine {
        id: search

        width: parent.width
        text: root.vm.FriendSearchBarText
        onEdited: text => root.vm.FriendSearchBarText = text
        onSearched: root.vm.OnSearchFriendButtonPressed()
    }
    ScrollList {
        anchors.fill: parent
        anchors.topMargin: search.height + Theme.gap
        anchors.bottomMargin: invite.height + Theme.gap
        model: root.vm.FriendsList
        delegate: FriendsListEntryView { width: ListView.view.width }
    }
    Column {
        readonly property real room: invite.y - search.height

        visible: !root.vm.HasFriends
        y: search.height + (room - height) / 2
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
            text: Texts.of("FriendsList.WantMoreFun")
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
