import QtQuick

View {
    id: view

    Countdown { id: end; vm: view.vm }
    Popup {
        title: view.vm.Title
        icon: "round-star"
        tint: Theme.gold
        onClosed: view.vm.OnExitButtonPressed()

        LongText {
            width: parent.width
            room: view.height * 0.5
            markup: view.vm.Content
        }
        GameText {
            width: parent.width
            visible: !end.isOver
            horizontalAlignment: Text.AlignHCenter
            font.pixelSize: Theme.small
            opacity: 0.75
            text: end.text
        }
        SlabButton {
            anchors.horizontalCenter: parent.horizontalCenter
            text: Texts.of("Continue")
            onClicked: view.vm.OnExitButtonPressed()
        }
    }
}
