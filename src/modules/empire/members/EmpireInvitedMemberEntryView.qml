import QtQuick

ListRow {
    id: entry

    required property var vm

    by: "IntToProfilePicSpriteAdapter"
    value: vm.AvatarSprite
    icon: "person"
    title: vm.UserName
    subtitle: "Invited · " + vm.DateSent
    onClicked: vm.OnAvatarClick()

    SlabButton {
        width: 92
        height: 48
        wide: true
        usable: !entry.vm.IsAnswering
        tint: Theme.battle
        text: "Cancel"
        onClicked: entry.vm.OnCancelClick()
    }
}
