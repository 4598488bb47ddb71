import QtQuick

// Something that takes its time: what it is, how long it lasts, how far it is.
Rectangle {
    id: root

    property string icon: "hourglass"
    property string text
    property real value: 0
    property color tint: "#3fa39b"

    signal clicked

    implicitWidth: 330
    implicitHeight: label.lineCount > 1 ? 76 : 60 // a long text gets room
    radius: Theme.radius
    color: Theme.paper
    border.color: Theme.ink
    border.width: 3

    Medal {
        x: 9
        anchors.verticalCenter: parent.verticalCenter
        width: 42
        height: 42
        border.width: 0
        icon: root.icon
        tint: root.tint
    }
    GameText {
        id: label

        x: 62
        y: 7
        width: parent.width - x - 18
        fontSizeMode: Text.HorizontalFit
        minimumPixelSize: 13
        maximumLineCount: 2
        lineHeight: 0.8
        strong: true
        text: root.text
    }
    ProgressBar {
        x: label.x
        y: parent.height - height - 13
        width: label.width
        value: root.value
    }
    Touch {
        anchors.fill: parent
        onTapped: root.clicked()
    }
}
