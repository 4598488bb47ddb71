import QtQuick

// The scrolls and the time that a charm takes, and the scrolls that the player has.
Row {
    id: root

    required property var vm

    spacing: 14

    PriceTag {
        by: "ItemToResourceSprite"
        value: "TrainingScroll"
        owned: root.vm.TrainingScrollInventory
        text: root.vm.Cost
        affordable: root.vm.CanAfford
    }
    PriceTag {
        icon: "hourglass"
        tint: Theme.idle
        text: Adapters.TimeSpanToFriendlyString(root.vm.ResearchTime)
    }
}
