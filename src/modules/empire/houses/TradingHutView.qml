import QtQuick

View {
    id: view

    Sheet {
        title: Texts.of("ImperialBuildingTypeEnum.101")
        subtitle: "The empire's merchants give what you lack for what you have"
        by: "SpriteAddressToSprite"
        value: "ImperialCity.TradingHut"
        tint: Theme.build
        onClosed: view.vm.OnCloseButtonPressed()

        TradeShop {
            vm: view.vm
            loadingText: "The merchants put up their boards…"
            emptyText: "The merchants are on their way. Come back later."
        }
    }
    TradeAmountPopup { vm: view.vm.Amount }
    TradeBonusPopup {
        vm: view.vm.Bonus
        more: view.vm.BoostAmount > 0 ? "Get " + Math.round(view.vm.BoostAmount * 100) + "% more" : "Get more of it"
    }
}
