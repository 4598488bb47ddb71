import QtQuick

// The client's version, which players are asked for when they need help.
GameText {
    color: "white"
    opacity: 0.7
    font.pixelSize: Theme.small
    text: Qt.application.version
}
