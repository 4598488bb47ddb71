import QtQuick

Item {
    id: view

    required property var vm

    Row {
        id: stars

        anchors.horizontalCenter: parent.horizontalCenter
        opacity: 0
        spacing: 4

        Title { outlined: true; font.pixelSize: 34; text: "+" + view.vm.NewStarAmount }
        Medal { anchors.verticalCenter: parent.verticalCenter; width: 40; height: 40; icon: "round-star"; tint: Theme.gold }
    }
    Connections {
        target: view.vm
        function onTriggerNewStarAmountTrigger() { flight.restart(); }
    }
    ParallelAnimation {
        id: flight

        NumberAnimation { target: stars; property: "y"; from: 0; to: -130; duration: 2600; easing.type: Easing.OutCubic }
        SequentialAnimation {
            NumberAnimation { target: stars; property: "opacity"; from: 0; to: 1; duration: Theme.calm }
            PauseAnimation { duration: 1800 }
            NumberAnimation { target: stars; property: "opacity"; to: 0; duration: Theme.slow }
        }
    }
}
