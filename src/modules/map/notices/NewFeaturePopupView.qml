import QtQuick

View {
    id: view

    ResyncTimer { vm: view.vm; property: "SecondsLeft" }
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
            visible: view.vm.SecondsLeft > 0
            horizontalAlignment: Text.AlignHCenter
            font.pixelSize: Theme.small
            opacity: 0.75
            text: Adapters.TimeSpanToFriendlyString(view.vm.SecondsLeft)
        }
        SlabButton {
            anchors.horizontalCenter: parent.horizontalCenter
            text: Texts.of("Continue")
            onClicked: view.vm.OnExitButtonPressed()
        }
    }
}
