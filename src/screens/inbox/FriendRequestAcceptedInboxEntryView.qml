import QtQuick

InboxRow {
    id: row

    isPlayer: true
    by: "IntToProfilePicSpriteAdapter"
    value: vm.AvatarID
    title: vm.UserName
    text: Texts.of("Inbox.FriendRequestAccepted.Message")

    InboxRow.Action { icon: "three-friends"; tint: Theme.map; text: Texts.of("Inbox.FriendRequestAccepted.FriendsList"); onClicked: row.vm.OnFriendsListPressed() }
}
