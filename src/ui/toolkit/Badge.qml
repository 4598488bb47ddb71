import QtQuick

// How many things wait for the player. Nothing waits: nothing is shown.
Rectangle {
    property int count: 0
    property string text: count > 99 ? "99+" : count
    property bool isDot: false

    visible: count > 0
    implicitHeight: isDot ? 16 : 24
    implicitWidth: isDot ? height : Math.max(height, label.implicitWidth + 12)
    radius: height / 2
    color: Theme.refusal
    border.color: Theme.paper
    border.width: 2

    GameText {
        id: label

        visible: !parent.isDot
        anchors.centerIn: parent
        anchors.verticalCenterOffset: 1
        text: parent.text
        strong: true
        color: "white"
        font.pixelSize: Theme.small
    }
}
