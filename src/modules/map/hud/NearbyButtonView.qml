import QtQuick

View {
    id: view

    MapButton {
        visible: view.vm.NearbyButtonActive
        place: 2
        icon: "crossed-swords"
        tint: Theme.battle
        text: "Battle"
        alertIcon: view.vm.AlertIcon
        onClicked: view.vm.OnNearbyButtonPressed()
    }
}
