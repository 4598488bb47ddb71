import QtQuick

View {
    id: view

    MapButton {
        visible: view.vm.BaseButtonActive
        place: 0
        icon: "castle"
        tint: Theme.build
        text: "My base"
        alertIcon: view.vm.AlertIcon
        onClicked: view.vm.OnBaseButtonPressed()
    }
}
