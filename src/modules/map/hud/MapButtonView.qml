import QtQuick

View {
    id: view

    MapButton {
        visible: view.vm.IsShown
        place: view.vm.Place
        icon: view.vm.Icon
        tint: Theme[view.vm.Tint]
        text: view.vm.Text
        alertIcon: view.vm.AlertIcon
        pointedAt: view.vm.IsPointedAt
        onClicked: view.vm.OnPressed()
    }
}
