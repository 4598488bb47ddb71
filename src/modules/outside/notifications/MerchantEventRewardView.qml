import QtQuick

View {
    id: view

    Popup {
        icon: "open-treasure-chest"
        tint: Theme.gold
        title: view.vm.CollectRewardText
        onClosed: view.vm.OnReturnButtonClicked()

        Row {
            anchors.horizontalCenter: parent.horizontalCenter
            spacing: Theme.gap

            SpriteImage { width: 72; height: 72; by: "ItemToResourceSprite"; value: "Rune" }
            Title {
                anchors.verticalCenter: parent.verticalCenter
                font.pixelSize: Theme.huge
                text: Adapters.IntToCondensedNumberString(view.vm.RewardCount)
            }
        }
        SlabButton {
            anchors.horizontalCenter: parent.horizontalCenter
            enabled: !view.vm.IsCollecting
            text: Texts.of("Collect")
            onClicked: view.vm.OnReturnButtonClicked()
        }
    }
}
