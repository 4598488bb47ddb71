import QtQuick

// One of two facts on a line, in words: an icon or a picture, what it is about, and what holds.
Item {
    id: root

    property alias icon: medal.icon
    property alias tint: medal.tint
    property alias by: picture.by // finds a picture in place of the icon
    property alias value: picture.value
    property string name
    property string text

    width: (parent.width - parent.spacing) / 2
    height: 40

    Medal {
        id: medal

        visible: picture.by === ""
        width: 34
        height: 34
        anchors.verticalCenter: parent.verticalCenter
    }
    SpriteImage {
        id: picture

        anchors.fill: medal
    }
    GameText {
        x: 42
        width: parent.width - x
        font.pixelSize: 12
        fontSizeMode: Text.HorizontalFit
        minimumPixelSize: 9
        maximumLineCount: 1
        opacity: 0.7
        text: root.name
    }
    GameText {
        x: 42
        y: 15
        width: parent.width - x
        strong: true
        font.pixelSize: 15
        fontSizeMode: Text.HorizontalFit
        minimumPixelSize: 10
        maximumLineCount: 1
        text: root.text
    }
}
