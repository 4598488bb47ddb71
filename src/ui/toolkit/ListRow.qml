import QtQuick

// One entry of a list: a picture, two lines, and what belongs to it on the right.
Rectangle {
    id: root

    default property alias content: right.data
    property string icon
    property string title
    property string subtitle
    property color tint: Theme.magic
    property bool chosen: false

    signal clicked

    implicitWidth: 400
    implicitHeight: 66
    radius: 14
    color: chosen ? Qt.lighter(Theme.gold, 1.5) : "white"
    border.color: chosen ? Theme.gold : Theme.paperShade
    border.width: 2

    Touch {
        anchors.fill: parent
        onTapped: root.clicked()
    }
    Medal {
        id: medal

        x: 9
        anchors.verticalCenter: parent.verticalCenter
        visible: root.icon !== ""
        width: visible ? 46 : 0
        height: 46
        round: false
        border.width: 0
        icon: root.icon
        tint: root.tint
    }
    Column {
        x: medal.width + 20
        width: right.x - x - 8
        anchors.verticalCenter: parent.verticalCenter
        spacing: -3

        Title {
            width: parent.width
            elide: Text.ElideRight
            font.pixelSize: 18
            text: root.title
        }
        GameText {
            width: parent.width
            visible: text !== ""
            elide: Text.ElideRight
            maximumLineCount: 1
            opacity: 0.75
            font.pixelSize: 14
            text: root.subtitle
        }
    }
    Row {
        id: right

        anchors.right: parent.right
        anchors.rightMargin: 12
        anchors.verticalCenter: parent.verticalCenter
        spacing: 8
    }
}
