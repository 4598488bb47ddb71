import QtQuick

LeaderboardPlace {
    id: place

    onClicked: vm.OnViewProfileClicked()

    SlabButton {
        visible: !place.vm.IsPlayer
        width: 76
        height: 46
        wide: true
        tint: Theme.map
        text: "Visit"
        onClicked: place.vm.OnVisitBaseClicked()
    }
}
