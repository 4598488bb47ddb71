import QtQuick

// An amount over the world: how much there is, and how full its store is.
Rectangle {
    id: root

    property string icon
    property string text
    property color tint: Theme.gold
    property real fill: 0 // from 0 to 1
    property alias medal: medal
    readonly property bool isNarrow: width < 100 // then there is still room for 12.4k in the size of its neighbours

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

        x: root.isNarrow ? 3 : 0
        anchors.verticalCenter: parent.verticalCenter
        width: root.height - 3 * x
        height: width
        icon: root.icon
        tint: root.tint
    }
    Title {
        x: medal.x + medal.width + (root.isNarrow ? 3 : parent.width / 30)
        width: parent.width - x - (root.isNarrow ? 3 : parent.width / 16)
        height: parent.height
        horizontalAlignment: Text.AlignHCenter
        verticalAlignment: Text.AlignVCenter
        outlined: true
        font.pixelSize: root.isNarrow ? 16 : 17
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
