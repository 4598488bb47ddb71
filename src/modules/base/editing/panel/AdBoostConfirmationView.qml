import QtQuick

View {
    id: view

    Popup {
        icon: "clapperboard"
        tint: Theme.build
        title: Texts.of("AdBoost.Title")
        onClosed: view.vm.OnClickCancel()

        RewardCard {
            anchors.horizontalCenter: parent.horizontalCenter
            width: 96
            height: 92
            by: "ItemToResourceSprite"
            value: view.vm.Resource
            tint: Theme.resource(view.vm.Resource)
            amount: "×2"
        }
        GameText {
            width: parent.width
            horizontalAlignment: Text.AlignHCenter
            text: Texts.of("AdBoost.Text")
        }
        Row {
            anchors.horizontalCenter: parent.horizontalCenter
            spacing: Theme.gap

            SlabButton { text: Texts.of("Cancel"); tint: Theme.battle; onClicked: view.vm.OnClickCancel() }
            SlabButton {
                text: Texts.of("AdBoost.Watch")
                usable: !view.vm.IsWatching
                onClicked: view.vm.OnClickConfirmation()
            }
        }
    }
}
