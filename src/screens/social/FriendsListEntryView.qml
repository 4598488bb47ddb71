import QtQuick

ListRow {
    id: row

    required property var vm

    by: "IntToProfilePicSpriteAdapter"
    value: vm.AvatarID
    icon: "person"
    title: vm.UserName
    subtitle: vm.LocationString + (vm.LocationString ? " · " : "") + Texts.of("FriendEntry.FriendsSince", [vm.FriendsSinceString])
    onClicked: vm.OnViewProfileButtonPressed()

    SlabButton {
        width: 84
        height: 48
        wide: true
        tint: Theme.map
        text: "Visit"
        onClicked: row.vm.OnVisitBaseButtonPressed()
    }
}
