import QtQuick

Item {
    id: view

    required property var vm

    PointingArrow {
        visible: view.vm.IsActive && view.vm.ShouldShow
        anchors.horizontalCenter: parent.horizontalCenter
        anchors.bottom: parent.top
    }
}
