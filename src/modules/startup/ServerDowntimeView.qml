import QtQuick

StartupCard {
    id: view

    title: "Under construction"

    GameText {
        width: parent.width
        horizontalAlignment: Text.AlignHCenter
        text: view.vm.Message
    }
}
