import QtQuick

View {
    id: view

    enabled: false

    Icon {
        id: hand

        name: "pointing-hand"
        width: 72
        height: 72
        opacity: 0
        visible: opacity > 0
        x: (view.width - width) / 2
        y: view.height * 0.6
        Behavior on opacity { NumberAnimation { duration: Theme.calm } }

        SequentialAnimation on x {
            running: hand.visible
            loops: Animation.Infinite
            NumberAnimation { from: view.width * 0.2; to: view.width * 0.65; duration: 900; easing.type: Easing.InOutQuad }
            PauseAnimation { duration: Theme.slow }
        }
    }
    Connections {
        target: view.vm
        function onTriggerSwipeEnterTrigger() { hand.opacity = 1; }
        function onTriggerSwipeExitTrigger() { hand.opacity = 0; }
    }
}
