import QtQuick

View {
    id: view

    Popup {
        title: Texts.of("AntiCheat.Title")
        icon: "hourglass"
        tint: Theme.battle
        onClosed: view.vm.OnAcceptButtonPressed()

        GameText {
            width: parent.width
            horizontalAlignment: Text.AlignHCenter
            text: Texts.of("AntiCheat.Text")
        }
        GameText {
            visible: view.vm.WarningCount > 0
            width: parent.width
            horizontalAlignment: Text.AlignHCenter
            strong: true
            color: Theme.refusal
            text: Texts.of("AntiCheat.Warnings", [view.vm.WarningCount])
        }
        SlabButton {
            anchors.horizontalCenter: parent.horizontalCenter
            text: Texts.of("Continue")
            onClicked: view.vm.OnAcceptButtonPressed()
        }
    }
}
