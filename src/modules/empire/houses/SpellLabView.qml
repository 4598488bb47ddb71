import QtQuick

View {
    id: view

    Sheet {
        title: Texts.of("ImperialBuildingTypeEnum.102")
        subtitle: "What you have gathered becomes magic here"
        by: "SpriteAddressToSprite"
        value: "ImperialCity.SpellLab"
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
