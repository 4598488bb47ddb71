import QtQuick

View {
    id: view

    Sheet {
        share: 0.86
        title: "Spell lab"
        subtitle: "What you have gathered becomes magic here"
        icon: "fizzing-flask"
        tint: Theme.magic
        onClosed: view.vm.OnExitButtonPressed()

        TradeShop {
            vm: view.vm
            verb: "Brew"
            loadingText: "The cauldron is heating up…"
            emptyText: "Nobody knows a recipe right now."
        }
    }
    TradeAmountPopup { vm: view.vm.Amount; verb: "Brew" }
    TradeBonusPopup { vm: view.vm.Bonus; visible: vm.IsAdPopupVisible && !view.vm.IsBrewing }
    Brewing { running: view.vm.IsBrewing; potion: view.vm.Bonus.CraftedItemType }
}
