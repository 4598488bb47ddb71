import QtQuick

// Opens the shop. The HUD of each module says where it stands.
SlabButton {
    id: root

    required property var vm

    icon: "shop"
    tint: Theme.magic
    text: Texts.of("Shop", [], "Shop")
    onClicked: vm.OnShopButtonPressed()

    AlertIconView {
        vm: root.vm.AlertIcon
        anchors.horizontalCenter: parent.right
        anchors.horizontalCenterOffset: -6
        y: -8
    }
}
