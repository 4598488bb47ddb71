import QtQuick

Rectangle {
    id: root

    property real value: 0 // from 0 to 1
    property color fill: Theme.go

    implicitWidth: 200
    implicitHeight: 12
    radius: height / 2
    color: Theme.paperShade

    Rectangle {
        width: Math.max(parent.height, parent.width * Math.min(1, Math.max(0, root.value)))
        height: parent.height
        radius: parent.radius
        visible: root.value > 0
        color: root.fill
    }
}
