import QtQuick

View {
    id: view

    readonly property bool hasEvolved: vm.HasEvolved
    onHasEvolvedChanged: if (hasEvolved) lightning.restart()

    MouseArea { anchors.fill: parent }
    SafeZone {
        Title {
            id: title

            anchors.horizontalCenter: parent.horizontalCenter
            y: parent.height * 0.14
            width: Math.min(implicitWidth, parent.width - 2 * Theme.margin)
            outlined: true
            font.pixelSize: 40
            fontSizeMode: Text.HorizontalFit
            text: view.hasEvolved ? "Level " + view.vm.PetLevel + "!" : "Something happens..."

            KeepClear { anchors.fill: parent }
        }
    }
    Rectangle {
        id: flash

        anchors.fill: parent
        color: "white"
        opacity: 0
    }
    ParallelAnimation {
        id: lightning

        NumberAnimation { target: flash; property: "opacity"; from: 1; to: 0; duration: 700 }
        NumberAnimation { target: title; property: "scale"; from: 0.4; to: 1; duration: Theme.slow; easing.type: Easing.OutBack }
    }
    Confetti { running: view.isShown && view.hasEvolved }
}
