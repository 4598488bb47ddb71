import QtQuick

View {
    id: view

    readonly property var prizes: [
        { amount: vm.Reward1, type: vm.Reward1ItemType },
        { amount: vm.Reward2, type: vm.Reward2ItemType },
        { amount: vm.Reward3, type: vm.Reward3ItemType }
    ]

    Popup {
        title: Texts.of("Seasonal." + view.vm.EventType + ".Name", [], "Seasonal Event!")
        icon: "trophy"
        tint: Theme.gold
        widest: 460
        onClosed: view.vm.OnCloseButtonPressed()

        GameText {
            width: parent.width
            horizontalAlignment: Text.AlignHCenter
            text: Theme.named(view.vm.ItemName) + ": " + Adapters.IntToNumberString(view.vm.ItemCount)
            strong: true
        }
        Row {
            id: places

            width: parent.width
            spacing: 6

            Repeater {
                model: 3

                RewardCard {
                    required property int index

                    width: (places.width - 2 * places.spacing) / 3
                    visible: view.prizes[index].amount !== ""
                    by: "ItemToResourceSprite"
                    value: view.prizes[index].type
                    icon: "cash"
                    tint: [Theme.gold, Theme.stone, Theme.wood][index]
                    chosen: true
                    amount: view.prizes[index].amount
                    text: (Adapters.IntToOrdinalString(index + 1) + " " + Texts.of("Place", [], "PLACE")).toUpperCase()
                }
            }
        }
        SlabButton {
            anchors.horizontalCenter: parent.horizontalCenter
            wide: true
            tint: Theme.map
            text: "Terms"
            onClicked: view.vm.OnTermsAndConditionsPressed()
        }
    }
}
