import QtQuick

StartupCard {
    id: view

    title: "Thank you for your loyalty!"

    CardFlow {
        id: gifts

        Repeater {
            model: view.vm.Rewards
            delegate: RewardCard {
                required property var modelData

                width: gifts.side
                by: "ItemToResourceSprite"
                value: modelData[0]
                amount: modelData[1]
                text: Texts.of("ItemTypeEnum." + modelData[0])
            }
        }
    }
    SlabButton {
        width: parent.width
        text: "Collect"
        onClicked: view.vm.OnCollectPressed()
    }
}
