import QtQuick

// A bubble that stands over its building and waits to be tapped. What is inside stands in its middle.
Item {
    id: root

    default property alias content: face.data
    required property var vm
    property color tint: Theme.paper
    property alias sound: touch.sound

    signal tapped

    visible: bubble.scale > 0

    Item {
        id: bubble

        readonly property bool isShown: root.vm.IsActive && !root.vm.IsFadedOut

        anchors.horizontalCenter: parent.horizontalCenter
        anchors.bottom: parent.top
        width: 52
        height: 62
        transformOrigin: Item.Bottom
        scale: isShown ? 1 : 0
        Behavior on scale {
            id: pop

            SequentialAnimation {
                PauseAnimation { duration: 250 * pop.targetValue } // it does not return from one wall of a row to the next
                NumberAnimation { duration: Theme.calm; easing.type: Easing.OutBack }
            }
        }

        Rectangle { // its tip
            anchors.horizontalCenter: parent.horizontalCenter
            y: 38
            width: 18
            height: 18
            rotation: 45
            color: root.tint
            border.color: Theme.ink
            border.width: 3
        }
        Rectangle {
            id: face

            width: 52
            height: 52
            radius: 26
            color: root.tint
            border.color: Theme.ink
            border.width: 3
        }
        AlertIconView {
            vm: root.vm.AlertIconViewModel
            visible: vm.ShowArrow
            anchors.right: parent.right
        }
        Touch {
            id: touch

            anchors.fill: parent
            enabled: bubble.isShown
            onTapped: root.tapped()
        }
    }
}
