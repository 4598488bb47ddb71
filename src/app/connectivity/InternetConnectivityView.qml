import QtQuick

View {
    id: view

    Item {
        anchors.fill: parent
        visible: view.vm.ScreenIsActive

        Scrim {}
        Panel {
            width: Math.min(400, parent.width - 2 * Theme.margin)
            height: column.height + 2 * padding
            anchors.centerIn: parent

            Column {
                id: column

                width: parent.width
                spacing: Theme.gap

                Title {
                    width: parent.width
                    horizontalAlignment: Text.AlignHCenter
                    font.pixelSize: 24
                    text: "No connection"
                }
                GameText {
                    width: parent.width
                    horizontalAlignment: Text.AlignHCenter
                    text: view.vm.ButtonIsActive ? "The ravens fly again."
                                                 : "The ravens cannot find the realms. We keep trying ..."
                }
                SlabButton {
                    anchors.horizontalCenter: parent.horizontalCenter
                    visible: view.vm.ButtonIsActive
                    text: "Retry"
                    onClicked: view.vm.OnRetryButtonPressed()
                }
            }
        }
    }
}
