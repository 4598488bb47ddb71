import QtQuick

// Stands at the corner of a button: `AlertIconView { vm: view.vm.AlertIcon }`. Where the player is led to that button,
// an arrow points at it in place of the badge.
Item {
    id: view

    required property var vm
    property Item of: parent // what the badge belongs to
    property string from: "above" // where the arrow comes from
    readonly property bool hasArrow: vm !== null && vm.ShowArrow

    z: 11 // before the ring of the arrow
    implicitWidth: mark.width
    implicitHeight: mark.height
    visible: mark.active

    // Nearly every button has one of these, and few of them say something.
    Loader {
        id: mark

        active: view.vm !== null && view.vm.IsActive
        sourceComponent: Badge {
            visible: !view.hasArrow
            count: 1
            text: view.vm && view.vm.ShowNumber ? (view.vm.ActiveAlerts > 99 ? "99+" : view.vm.ActiveAlerts) : "!"

            PointingArrow {
                parent: view.of
                visible: view.visible && view.hasArrow
                from: view.from
            }
        }
    }
}
