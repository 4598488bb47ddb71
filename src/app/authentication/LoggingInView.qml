import QtQuick

StartupCard {
    id: view

    Row {
        anchors.horizontalCenter: parent.horizontalCenter
        spacing: Theme.gap

        Icon {
            anchors.verticalCenter: parent.verticalCenter
            width: 28
            height: 28
            name: "hourglass"
            visible: false
        }
        GameText {
            strong: true
            font.pixelSize: Theme.large
            text: view.vm.LoggingInText
        }
    }
}
