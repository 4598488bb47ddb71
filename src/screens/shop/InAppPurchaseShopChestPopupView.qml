import QtQuick

View {
    id: view

    Popup {
        visible: view.vm.IsActive
        title: Texts.of("ItemTypeEnum." + view.vm.ItemType)
        widest: 440
        onClosed: view.vm.OnCancelButtonClicked()

        Item {
            width: parent.width
            height: 170

            Rays { anchors.centerIn: parent; width: 230; height: 230; tint: Theme.gold }
            SpriteImage {
                anchors.centerIn: parent
                width: 160
                height: 160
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
                height: 62
                wide: true
                icon: "info"
                tint: Theme.map
                text: Texts.of("Shop.Odds", [], "Odds")
                onClicked: view.vm.OnInfoButtonClicked()
            }
            SlabButton {
                width: (parent.width - parent.spacing) * 0.6
                height: 62
                wide: true
                pays: true
                icon: "rune-stone"
                usable: !view.vm.IsWaiting
                tint: view.vm.CanAfford ? Theme.go : Theme.idle
                text: Adapters.IntToNumberString(view.vm.ItemCostAmount)
                onClicked: view.vm.OnPurchaseButtonClicked()
            }
        }
    }
}
