import QtQuick

StartupCard {
    id: view

    title: view.vm.Title

    GameText {
        width: parent.width
        horizontalAlignment: Text.AlignHCenter
        text: "This part of the realms is not open yet."
    }
    SlabButton {
        width: parent.width
        text: "Back"
        onClicked: view.vm.OnBackClicked()
    }
}
