import QtQuick

// Stands at the corner of a button: `AlertIconView { vm: view.vm.AlertIcon }`.
Item {
    id: view

    required property var vm
    readonly property bool hasArrow: vm !== null && vm.ShowArrow

    implicitWidth: badge.width
    implicitHeight: badge.height
    visible: vm !== null && vm.IsActive

    readonly property bool _points: visible && hasArrow
    on_PointsChanged: _points ? PointedAt.add(parent) : PointedAt.remove(parent)
    Component.onDestruction: PointedAt.remove(parent)

    Badge {
        id: badge

        count: 1
        text: view.vm && view.vm.ShowNumber ? (view.vm.ActiveAlerts > 99 ? "99+" : view.vm.ActiveAlerts) : "!"
    }
    Medal {
        id: arrow

        visible: view.hasArrow
        anchors.horizontalCenter: badge.horizontalCenter
        anchors.bottom: badge.top
        width: 30
        height: 30
        icon: "plain-arrow"
        tint: Theme.refusal

        SequentialAnimation on anchors.bottomMargin {
            running: arrow.visible
            loops: Animation.Infinite
            NumberAnimation { from: 2; to: 12; duration: Theme.slow; easing.type: Easing.OutQuad }
            NumberAnimation { from: 12; to: 2; duration: Theme.slow; easing.type: Easing.InQuad }
        }
    }
}
