import QtQuick

// One entry of a list: an icon or a picture, two lines, what belongs to them below, and what belongs to the entry on
// the right.
Rectangle {
    id: root

    default property alias content: right.data
    property alias details: below.data
    property string icon
    property alias picture: sprite.picture
    property alias by: sprite.by // finds the picture, as in a SpriteImage
    property alias value: sprite.value
    property alias gray: sprite.gray
    property string title
    property string label // a title that the game wrote, maybe in capitals
    property string subtitle
    property color tint: Theme.magic
    property bool chosen: false

    signal clicked

    implicitWidth: 400
    implicitHeight: Math.max(66, texts.height + 16)
    radius: 14
    color: chosen ? Theme.pale(Theme.gold) : "white"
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
        visible: root.icon !== "" && !sprite.visible
        width: 46
        height: 46
        round: false
        border.width: 0
        icon: root.icon
        tint: root.tint
    }
    SpriteImage {
        id: sprite

        x: 6
        anchors.verticalCenter: parent.verticalCenter
        visible: picture !== ""
        width: 52
        height: 52
    }
    Column {
        id: texts

        x: medal.visible || sprite.visible ? 66 : 20
        width: right.x - x - 8
        anchors.verticalCenter: parent.verticalCenter
        spacing: -3

        NameTitle {
            width: parent.width
            font.pixelSize: 18
            text: root.label ? Theme.quiet(root.label) : root.title
        }
        GameText {
            width: parent.width
            visible: text !== ""
            elide: Text.ElideRight
            maximumLineCount: smallest.advanceWidth > width || text.includes("\n") ? 2 : 1
            lineHeight: 0.85
            opacity: 0.75
            font.pixelSize: 14
            fontSizeMode: Text.HorizontalFit
            minimumPixelSize: 12
            text: root.subtitle

            TextMetrics {
                id: smallest

                font.family: Theme.textFont
                font.weight: Font.DemiBold
                font.pixelSize: 12
                text: root.subtitle
            }
        }
        Flow {
            id: below

            visible: children.length > 0
            width: parent.width
            topPadding: 5
            spacing: 8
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
