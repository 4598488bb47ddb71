import QtQuick

StartupCard {
    id: view

    title: "A new version is here"

    GameText {
        width: parent.width
        horizontalAlignment: Text.AlignHCenter
        text: "The realms have grown. Update the game to enter them again."
    }
    SlabButton {
        width: parent.width
        text: "Update"
        onClicked: view.vm.OnUpgradeButtonClicked()
    }
}
