import QtQuick

// Points at a building from above.
Item {
    id: view

    required property var vm

    Item {
        visible: view.vm.AlertIcon.IsActive || view.vm.AlertIcon.ShowArrow
        anchors.horizontalCenter: parent.horizontalCenter
        anchors.bottom: parent.top
        width: badge.width
        height: badge.height

        SequentialAnimation on anchors.bottomMargin {
            running: view.vm.AlertIcon.ShowArrow
            loops: Animation.Infinite
            NumberAnimation { from: 0; to: 14; duration: Theme.slow; easing.type: Easing.OutQuad }
            NumberAnimation { from: 14; to: 0; duration: Theme.slow; easing.type: Easing.InQuad }
        }
        AlertIconView {
            id: badge

            vm: view.vm.AlertIcon
        }
    }
}
