import QtQuick

View {
    id: view

    Popup {
        title: Texts.of("Events.StrongholdWar.LearnMore.Title")
        icon: "crossed-swords"
        tint: Theme.battle
        onClosed: view.vm.OnExitButtonPressed()

        GameText {
            width: parent.width
            horizontalAlignment: Text.AlignHCenter
            text: view.vm.BodyText
        }
        SlabButton {
            anchors.horizontalCenter: parent.horizontalCenter
            text: view.vm.ButtonText
            onClicked: view.vm.OnButtonPressed()
        }
    }
}
