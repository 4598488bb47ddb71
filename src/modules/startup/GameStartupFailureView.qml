import QtQuick

StartupCard {
    id: view

    title: "The gates are stuck"

    GameText {
        width: parent.width
        horizontalAlignment: Text.AlignHCenter
        text: "We could not load the game. Check your connection and try once more."
    }
    SlabButton {
        width: parent.width
        text: "Try again"
        onClicked: view.vm.OnRetryButtonPressed()
    }
}
