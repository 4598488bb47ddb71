import QtQuick

View {
    id: view

    Popup {
        visible: view.vm.IsActive
        clear: view.height < 600 ? 50 : 0
        title: Texts.of("ItemTypeEnum." + view.vm.ItemType)
        widest: 440
        onClosed: view.vm.OnCancelButtonClicked()

        Item {
            width: parent.width
            height: Math.min(170, view.height - 440)

            Rays { anchors.centerIn: parent; width: 230; height: 230; tint: Theme.gold }
            SpriteImage {
                anchors.centerIn: parent
                width: parent.height - 10
                height: width
                by: "KeyValueToDailyChestSprite"
                value: [view.vm.ItemType, false]
            }
        }
        GameText {
            width: parent.width
            horizontalAlignment: Text.AlignHCenter
            lineHeight: 0.9
            text: Texts.of("Shop.Chest." + view.vm.ItemType + ".Description", [], Texts.of("Shop.Chest.430.Description"))
        }
        Row {
            width: parent.width
            spacing: Theme.gap

            SlabButton {
                width: (parent.width - parent.spacing) * 0.4
                height: buy.height
                wide: true
                icon: "info"
                tint: Theme.map
                text: Texts.of("Shop.Odds", [], "Odds")
                onClicked: view.vm.OnInfoButtonClicked()
            }
            SlabButton {
                id: buy

                width: (parent.width - parent.spacing) * 0.6
                wide: true
                usable: !view.vm.IsWaiting
                tint: view.vm.CanAfford ? Theme.go : Theme.idle
                text: Texts.of("Shop.Buy", [], "Buy")
                price: PriceTag {
                    by: "ItemToResourceSprite"
                    value: view.vm.ItemCostType
                    text: Adapters.IntToNumberString(view.vm.ItemCostAmount)
                    affordable: view.vm.CanAfford || view.vm.IsWaiting
                }
                onClicked: view.vm.OnPurchaseButtonClicked()
            }
        }
    }
}
