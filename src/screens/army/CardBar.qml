import QtQuick

// How many cards the player has of those that the next level needs.
Rectangle {
    id: root

    property real ratio: 0
    property string text
    property bool isReady: false

    implicitHeight: 30
    radius: height / 2
    color: Theme.paperShade

    Rectangle {
        width: Math.max(parent.height, parent.width * Math.min(1, Math.max(0, root.ratio)))
        height: parent.height
        visible: root.ratio > 0
        radius: parent.radius
        color: root.isReady ? Theme.go : Theme.map
    }
    CalmTitle {
        anchors.centerIn: parent
        outlined: true
        font.pixelSize: Math.min(18, parent.height * 0.6)
        label: root.text
    }
}
