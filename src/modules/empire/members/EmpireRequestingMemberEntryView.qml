import QtQuick

ListRow {
    id: entry

    required property var vm

    by: "IntToProfilePicSpriteAdapter"
    value: vm.AvatarSprite
    icon: "person"
    title: vm.UserName
    subtitle: "Wants to join\n" + vm.DateSent
    onClicked: vm.OnAvatarClick()

    SlabButton {
        width: 56
        height: 48
        wide: true
        usable: !entry.vm.IsAnswering
        icon: "check-mark"
        onClicked: entry.vm.OnConfirmClick()
    }
    SlabButton {
        width: 56
        height: 48
        wide: true
        usable: !entry.vm.IsAnswering
        icon: "cross-mark"
        tint: Theme.battle
        onClicked: entry.vm.OnDenyClick()
    }
}
