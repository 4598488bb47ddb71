import QtQuick

// Stands at the corner of a button: `AlertIconView { vm: view.vm.AlertIcon }`. Where the player is led to that button,
// an arrow points at it, and only a dot is left of the badge.
Item {
    id: view

    required property var vm
    property Item of: parent // what the badge belongs to
    property alias from: arrow.from // where the arrow comes from
    readonly property bool hasArrow: vm !== null && vm.ShowArrow

    z: 11 // before the ring of the arrow
    implicitWidth: badge.width
    implicitHeight: badge.height
    visible: vm !== null && vm.IsActive

    Badge {
        id: badge

        visible: !view.hasArrow || view.of.width > 0 // a place in the world has no corner
        count: 1
        isDot: view.hasArrow
        text: view.vm && view.vm.ShowNumber ? (view.vm.ActiveAlerts > 99 ? "99+" : view.vm.ActiveAlerts) : "!"
    }
    PointingArrow {
        id: arrow

        parent: view.of
        visible: view.visible && view.hasArrow
    }
}
