import QtQuick

// Taps where the player is to tap: on the ground of the base, or on the first recruit of the list.
View {
    id: view

    property real fall: 0 // below its place

    enabled: false
    exit: leaving
    onIsShownChanged: if (isShown) fall = 0

    Icon {
        id: hand

        name: "pointing-hand"
        width: 72
        height: 72
        x: view.vm.ShouldPointAtAxeman ? view.width * 0.2 : view.width / 2 + 75
        y: (view.vm.ShouldPointAtAxeman ? view.height * 0.24 + 170 : view.height / 2 + 145) + view.fall

        SequentialAnimation on scale {
            running: view.isShown
            loops: Animation.Infinite
            NumberAnimation { from: 1; to: 0.85; duration: Theme.slow }
            NumberAnimation { from: 0.85; to: 1; duration: Theme.slow }
        }
    }
    NumberAnimation { id: leaving; target: view; property: "fall"; to: view.height; duration: Theme.slow; easing.type: Easing.InCubic }
    Connections {
        target: view.vm
        function onTriggerNonBlockingMenuExitTrigger() { leaving.restart(); }
    }
}
