import QtQuick

// Stands at the corner of a button: `AlertIconView { vm: view.vm.AlertIcon }`.
Item {
    id: view

    required property var vm

    implicitWidth: badge.width
    implicitHeight: badge.height
    visible: vm !== null && vm.IsActive

    Badge {
        id: badge

        count: 1
        text: view.vm && view.vm.ShowNumber ? (view.vm.ActiveAlerts > 99 ? "99+" : view.vm.ActiveAlerts) : "!"
    }
    Icon {
        visible: view.vm !== null && view.vm.ShowArrow
        anchors.horizontalCenter: badge.horizontalCenter
        anchors.bottom: badge.top
        anchors.bottomMargin: 2
        width: 22
        height: 22
        name: "plain-arrow"
    }
}
