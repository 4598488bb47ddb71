import QtQuick

// As large as its place in a row of buttons.
Item {
    id: view

    required property var vm

    implicitWidth: button.implicitWidth
    implicitHeight: button.implicitHeight

    SlabButton {
        id: button

        width: view.width
        icon: "treasure-map"
        tint: Theme.map
        text: "World"
        onClicked: view.vm.OnWorldButtonPressed()
    }
    AlertIconView {
        vm: view.vm.AlertIcon
        anchors.horizontalCenter: parent.right
        anchors.horizontalCenterOffset: -6
        y: -8
    }
}
