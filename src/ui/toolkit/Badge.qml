import QtQuick

// How many things wait for the player. Nothing waits: nothing is shown.
Rectangle {
    property int count: 0
    property string text: count > 99 ? "99+" : count

    visible: count > 0
    implicitHeight: 24
    implicitWidth: Math.max(height, label.implicitWidth + 12)
    radius: height / 2
    color: Theme.refusal
    border.color: Theme.paper
    border.width: 2

    GameText {
        id: label

        anchors.centerIn: parent
        anchors.verticalCenterOffset: 1
        text: parent.text
        strong: true
        color: "white"
        font.pixelSize: Theme.small
    }
}
