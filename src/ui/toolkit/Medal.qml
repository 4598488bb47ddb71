import QtQuick

// An icon on a coloured ground with a paper edge: round, or square with soft corners.
Rectangle {
    property string icon
    property bool round: true
    property color tint: Theme.magic

    implicitWidth: 40
    implicitHeight: 40
    radius: round ? width / 2 : width / 4
    color: tint
    border.color: Theme.paper
    border.width: 3

    Icon {
        anchors.centerIn: parent
        width: parent.width * 0.62
        height: width
        name: parent.icon
    }
}
