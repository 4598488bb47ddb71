import QtQuick

ListRow {
    id: row

    required property var vm

    by: "IntToProfilePicSpriteAdapter"
    value: vm.AvatarID
    icon: "person"
    title: vm.UserName
    onClicked: vm.OnViewProfileButtonPressed()

    SlabButton {
        width: 112
        height: 48
        wide: true
        usable: row.vm.AddFriendButtonInteractable
        text: Texts.of("FriendsList.Popup.SearchListEntry." + (row.vm.FriendRequestSent ? "RequestSent" : "AddFriend"))
        onClicked: row.vm.OnAddFriendButtonPressed()
    }
}
