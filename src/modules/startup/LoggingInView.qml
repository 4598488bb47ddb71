import QtQuick

StartupCard {
    id: view

    GameText {
        width: parent.width
        horizontalAlignment: Text.AlignHCenter
        strong: true
        font.pixelSize: Theme.large
        text: view.vm.LoggingInText
    }
}
