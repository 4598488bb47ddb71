import QtQuick

// A thing in the bag. What the player has not found yet is a shadow of itself.
Rectangle {
    id: root

    required property var row
    property alias by: picture.by
    property alias value: picture.value
    property string text
    property int count: 0
    property bool usable: true
    property bool chosen: false // of several, this one is in use
    property var alert: null

    signal tapped

    width: parent ? parent.side : 0
    height: 128
    radius: 14
    color: chosen ? Theme.pale(Theme.gold) : usable ? "white" : Theme.paperShade
    border.color: chosen ? Theme.gold : usable ? Theme.ink : Qt.darker(Theme.paperShade, 1.15)
    border.width: chosen ? 4 : 2
    scale: touch.pressed ? 0.96 : 1
    Behavior on scale { NumberAnimation { duration: Theme.quick } }

    SpriteImage {
        id: picture

        anchors.horizontalCenter: parent.horizontalCenter
        y: 8
        width: 70
        height: 70
        gray: !root.usable
        opacity: root.usable ? 1 : 0.35
    }
    CountTag {
        visible: root.count > 0
        anchors.right: picture.right
        anchors.bottom: picture.bottom
        height: 22
        count: root.count
    }
    Medal {
        visible: root.chosen
        anchors.right: picture.right
        anchors.bottom: picture.bottom
        width: 26
        height: 26
        border.width: 0
        icon: "check-mark"
        tint: Theme.go
    }
    GameText {
        x: 5
        y: 82
        width: parent.width - 2 * x
        height: parent.height - y - 6
        horizontalAlignment: Text.AlignHCenter
        verticalAlignment: Text.AlignVCenter
        strong: root.usable
        opacity: root.usable ? 1 : 0.6
        font.pixelSize: 14
        lineHeight: 0.8
        fontSizeMode: Text.Fit
        minimumPixelSize: 10
        text: root.text
    }
    AlertIconView {
        vm: root.alert
        anchors.horizontalCenter: parent.right
        anchors.horizontalCenterOffset: -10
        y: -6
    }
    Touch {
        id: touch

        anchors.fill: parent
        onTapped: root.tapped()
    }
}
