import QtQuick

View {
    id: view

    Popup {
        title: "Look what I found!"
        onClosed: view.vm.OnExitButtonPressed()

        PetPicture { level: view.vm.PetLevel }
        CardFlow {
            id: found

            Repeater {
                model: view.vm.Rewards
                delegate: RewardCard {
                    required property var modelData

                    width: found.side
                    by: "ItemToResourceSprite"
                    value: modelData[0]
                    amount: Adapters.IntToCondensedNumberString(modelData[1])
                    text: Texts.of("ItemTypeEnum." + modelData[0])
                }
            }
        }
        SlabButton {
            anchors.horizontalCenter: parent.horizontalCenter
            width: 220
            height: 60
            text: "Good boy!"
            usable: !view.vm.ShowLoadingCircle && !view.vm.IsCollecting
            onClicked: view.vm.OnCollectButtonPressed()
        }
    }
}
