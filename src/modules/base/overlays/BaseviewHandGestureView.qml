import QtQuick

// Rests on the first recruit of the list while the player should tap it.
View {
    id: view

    enabled: false
    exit: leaving

    Icon {
        id: hand

        name: "click"
        width: 72
        height: 72
        visible: opacity > 0
        opacity: view.vm.ShouldPointAtAxeman ? 1 : 0
        x: view.width * 0.2
        y: view.height * 0.62
        Behavior on opacity { NumberAnimation { duration: Theme.calm } }

        SequentialAnimation on scale {
            running: view.vm.ShouldPointAtAxeman
            loops: Animation.Infinite
            NumberAnimation { from: 1; to: 0.85; duration: Theme.slow }
            NumberAnimation { from: 0.85; to: 1; duration: Theme.slow }
        }
    }
    NumberAnimation { id: leaving; target: hand; property: "y"; to: view.height; duration: Theme.slow; easing.type: Easing.InCubic }
    Connections {
        target: view.vm
        function onTriggerNonBlockingMenuExitTrigger() { leaving.restart(); }
    }
}
