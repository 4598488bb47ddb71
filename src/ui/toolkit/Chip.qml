import QtQuick

// An amount over the world: how much there is, and how full its store is.
Rectangle {
    id: root

    property string icon
    property string text
    property color tint: Theme.gold
    property real fill: 0 // from 0 to 1
    property alias medal: medal

    signal clicked

    implicitWidth: 120
    implicitHeight: 38
    radius: 12
    color: Theme.bar
    border.color: "#66ffffff"
    border.width: 1

    Rectangle {
        x: 1
        y: 1
        width: Math.max(height, (root.width - 2) * Math.min(1, Math.max(0, root.fill)))
        height: root.height - 2
        radius: root.radius - 1
        visible: root.fill > 0
        color: root.tint
        opacity: 0.55
        Behavior on width { NumberAnimation { duration: Theme.slow; easing.type: Easing.OutCubic } }
    }
    Medal {
        id: medal

        width: root.height
        height: root.height
        icon: root.icon
        tint: root.tint
    }
    Title {
        x: medal.width + parent.width / 30
        width: parent.width - x - parent.width / 16
        height: parent.height
        horizontalAlignment: Text.AlignHCenter
        verticalAlignment: Text.AlignVCenter
        outlined: true
        font.pixelSize: 17
        fontSizeMode: Text.HorizontalFit
        minimumPixelSize: 10
        text: root.text
    }
    Touch {
        anchors.fill: parent
        anchors.margins: -3
        onTapped: root.clicked()
    }
}
