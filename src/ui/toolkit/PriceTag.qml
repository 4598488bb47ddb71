import QtQuick

// What something costs, and nothing else: how much there is of a resource stands at the top of the screen. Of things
// that are taken from the bag it also tells how many there are. A price that the player cannot pay is red.
Rectangle {
    id: root

    property alias by: sprite.by // finds a picture in place of the icon, as in a SpriteImage
    property alias value: sprite.value
    property string icon: "two-coins"
    property string text
    property int owned: -1
    property color tint: Theme.gold
    property bool affordable: true

    visible: text !== ""
    implicitWidth: parts.width + 16
    implicitHeight: 28
    radius: height / 2
    color: affordable ? "#faecc8" : "#ffd9d2"

    Row {
        id: parts

        x: 6
        height: parent.height
        spacing: 4

        SpriteImage {
            id: sprite

            anchors.verticalCenter: parent.verticalCenter
            visible: picture !== ""
            width: 22
            height: 22
        }
        Medal {
            visible: !sprite.visible && icon !== ""
            anchors.verticalCenter: parent.verticalCenter
            width: 22
            height: 22
            border.width: 0
            icon: root.icon
            tint: root.tint
        }
        GameText {
            anchors.verticalCenter: parent.verticalCenter
            strong: true
            text: root.owned < 0 ? root.text : root.owned + "/" + root.text
            color: root.affordable ? Theme.ink : "#c9252c"
        }
    }
}
