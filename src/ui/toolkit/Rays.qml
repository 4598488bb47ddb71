import QtQuick

// Rays of light that turn slowly behind what is to be celebrated.
Item {
    id: root

    property color tint: Theme.gold
    property int count: 12

    property bool _wasSeen: false // none are made for those that never shine

    onVisibleChanged: if (visible) _wasSeen = true
    Component.onCompleted: if (visible) _wasSeen = true

    NumberAnimation on rotation { running: root.visible; from: 0; to: 360; duration: 30000; loops: Animation.Infinite }

    Repeater {
        model: root._wasSeen ? root.count : 0
        delegate: Rectangle {
            required property int index

            x: (root.width - width) / 2
            y: root.height / 2 - height
            width: root.width / root.count * 1.3
            height: root.height / 2
            transformOrigin: Item.Bottom
            rotation: index * 360 / root.count
            gradient: Gradient {
                GradientStop { position: 0; color: "transparent" }
                GradientStop { position: 1; color: Qt.alpha(root.tint, 0.5) }
            }
        }
    }
}
