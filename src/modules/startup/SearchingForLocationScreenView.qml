import QtQuick

StartupCard {
    id: view

    title: "Where are you?"

    GameText {
        width: parent.width
        horizontalAlignment: Text.AlignHCenter
        text: "Your realm lies where you stand. Share your location to claim land near you."
    }
    SlabButton {
        width: parent.width
        text: "Share my location"
        onClicked: view.vm.OnAcceptClick()
    }
    SlabButton {
        width: parent.width
        tint: Theme.battle
        text: "I'd rather not play"
        onClicked: view.vm.OnDontPlayClick()
    }
}
