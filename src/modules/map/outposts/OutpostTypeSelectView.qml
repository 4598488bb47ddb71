import QtQuick

View {
    id: view

    Popup {
        widest: 480
        icon: "tower-flag"
        tint: Theme.magic
        title: "A new outpost"
        onClosed: view.vm.OnCloseButtonPressed()

        GameText {
            width: parent.width
            horizontalAlignment: Text.AlignHCenter
            text: !view.vm.IsKnown ? Texts.of("Loading") : view.vm.Cards.count > 0 ? "Choose a card, then the land. The rarer the card, the greater the treasure."
                                          : "You need an outpost card. An ad brings one."
        }
        Flow {
            id: cards

            readonly property real _card: (parent.width - 2 * Theme.gap) / 3

            width: Math.min(view.vm.Cards.count, 3) * (_card + Theme.gap)
            x: (parent.width - width + Theme.gap) / 2
            spacing: Theme.gap

            Repeater {
                model: view.vm.Cards
                delegate: RewardCard {
                    required property var row

                    width: cards._card
                    by: "ItemTypeEnumToCardSpriteAdapter"
                    value: row.InventoryItemType
                    amount: "×" + row.Count
                    text: Texts.of("OutpostTierLevelEnum." + 10 * (row.InventoryItemType - 200))
                    onClicked: row.OnButtonPressed()
                }
            }
        }
        AdOfferButton {
            visible: view.vm.IsKnown && view.vm.Cards.count === 0
            width: parent.width
            vm: view.vm
            text: "An outpost card"
            onClicked: view.vm.OnAdWatchButtonPressed()
        }
    }
}
