import QtQuick

View {
    id: view

    MapButton {
        place: 3
        icon: "shop"
        tint: Theme.magic
        text: "Shop"
        alertIcon: view.vm.AlertIcon
        onClicked: view.vm.OnShopButtonPressed()
    }
}
