import QtQuick

// How much of the base has fallen.
ProgressBar {
    id: root

    property string text

    implicitWidth: 232
    implicitHeight: 22
    color: Theme.bar
    border.color: "#66ffffff"
    border.width: 1
    fill: Theme.battle

    Title {
        anchors.centerIn: parent
        outlined: true
        font.pixelSize: 15
        text: root.text
    }
}
