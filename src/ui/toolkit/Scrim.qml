import QtQuick

// Fades the world behind a panel and keeps taps from it.
Rectangle {
    id: root

    signal clicked

    anchors.fill: parent
    color: Theme.ink
    opacity: 0.55
    onVisibleChanged: if (!visible && Notices.isSeen(parent)) LastScrim.restart()

    NumberAnimation on opacity {
        id: fading

        running: root.visible
        from: 0
        to: 0.55
        duration: Theme.calm
        onStarted: if (LastScrim.running) complete()
    }
    Connections { // the next page may come before the last one goes
        target: LastScrim
        function onRunningChanged() { if (LastScrim.running) fading.complete(); }
    }
    Touch {
        anchors.fill: parent
        sound: ""
        wary: true
        onTapped: root.clicked()
        onWheel: wheel => wheel.accepted = true
    }
}
