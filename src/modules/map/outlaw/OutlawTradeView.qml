import QtQuick

View {
    id: view

    Sheet {
        title: "Outlaw trader"
        subtitle: "Bring him what it takes, and he asks no questions"
        by: "SpriteAddressToSprite"
        value: "Traders.Outlaw"
        tint: Theme.battle
        onClosed: view.vm.OnCloseButtonPressed()

        TradeShop {
            vm: view.vm
            loadingText: "He spreads out his wares…"
            emptyText: "He has nothing to trade right now."
        }
    }
    TradeAmountPopup { vm: view.vm.Amount }
    TradeBonusPopup { vm: view.vm.Bonus }
    ItemInfoPopup { vm: view.vm.ItemInfoSubviewModel }
}
