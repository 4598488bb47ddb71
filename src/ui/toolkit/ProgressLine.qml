import QtQuick

// A bar, and how far it is in figures: 3/5.
Item {
    id: root

    property alias value: bar.value
    property alias fill: bar.fill
    property alias text: figures.text

    implicitWidth: 200
    implicitHeight: 20

    ProgressBar {
        id: bar

        anchors.verticalCenter: parent.verticalCenter
        width: parent.width - figures.width - 8
    }
    GameText {
        id: figures

        anchors.right: parent.right
        anchors.verticalCenter: parent.verticalCenter
        strong: true
        font.pixelSize: 14
    }
}
