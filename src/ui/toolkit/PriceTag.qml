import QtQuick

// What something costs. A price that the player cannot pay is red; where it is in things, the player sees how
// many they have.
Row {
    property alias by: sprite.by // finds a picture in place of the icon, as in a SpriteImage
    property alias value: sprite.value
    property string icon: "two-coins"
    property string text
    property int owned: -1
    property color tint: Theme.gold
    property bool affordable: true

    spacing: 4

    SpriteImage {
        id: sprite

        anchors.verticalCenter: parent.verticalCenter
        visible: picture !== ""
        width: 24
        height: 24
    }
    Medal {
        visible: !sprite.visible
        anchors.verticalCenter: parent.verticalCenter
        width: 24
        height: 24
        border.width: 2
        icon: parent.icon
        tint: parent.tint
    }
    GameText {
        anchors.verticalCenter: parent.verticalCenter
        strong: true
        text: parent.text
        color: parent.affordable || parent.owned >= 0 ? Theme.ink : Theme.refusal
    }
    GameText {
        visible: parent.owned >= 0
        anchors.verticalCenter: parent.verticalCenter
        font.pixelSize: Theme.small
        text: "have " + parent.owned
        color: parent.affordable ? Theme.ink : Theme.refusal
        opacity: parent.affordable ? 0.6 : 1
    }
}
