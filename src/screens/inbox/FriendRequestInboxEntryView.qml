import QtQuick

InboxRow {
    id: row

    isPlayer: true
    by: "IntToProfilePicSpriteAdapter"
    value: vm.AvatarID
    title: vm.UserName
    text: Texts.of("Inbox.FriendRequest.SentARequest")

    InboxRow.Action { text: Texts.of("Inbox.FriendRequest.Accept"); onClicked: row.vm.OnAcceptPressed() }
    InboxRow.Action { text: Texts.of("Inbox.FriendRequest.Reject"); tint: Theme.battle; onClicked: row.vm.OnRejectPressed() }
}
