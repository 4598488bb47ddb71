import QtQuick

// Fades the world behind a panel and keeps taps from it.
Rectangle {
    id: root

    signal clicked

    anchors.fill: parent
    color: Theme.ink
    opacity: 0.55

    NumberAnimation on opacity { running: root.visible; from: 0; to: 0.55; duration: Theme.calm }
    Touch {
        anchors.fill: parent
        sound: ""
        wary: true
        onTapped: root.clicked()
        onWheel: wheel => wheel.accepted = true
    }
}
