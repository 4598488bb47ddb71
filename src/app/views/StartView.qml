import QtQuick

View {
    id: view

    Rectangle {
        anchors.fill: parent
        gradient: Gradient {
            GradientStop { position: 0; color: Theme.sky }
            GradientStop { position: 1; color: Theme.paper }
        }
    }
    Panel {
        anchors.centerIn: parent
        height: texts.height + 2 * padding
        width: Math.min(420, parent.width - 2 * Theme.margin)

        Column {
            id: texts

            spacing: Theme.gap
            width: parent.width

            Title {
                font.pixelSize: 2 * Theme.large
                horizontalAlignment: Text.AlignHCenter
                text: view.vm.Title
                width: parent.width
            }
            GameText {
                horizontalAlignment: Text.AlignHCenter
                text: view.vm.Message
                width: parent.width
            }
        }
    }
}
