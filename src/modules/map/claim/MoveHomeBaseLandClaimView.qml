import QtQuick

View {
    id: view

    ParcelChoice {
        vm: view.vm
        canBuild: view.vm.SelectedLand && view.vm.CanAfford
        buildText: Texts.of("LandClaim.Move")
        buildIcon: "castle"
        price: PriceTag {
            icon: ({ 2: "log", 3: "stone-block", 101: "rune-stone" })[view.vm.ResourceType] || "two-coins"
            tint: Theme.resource(view.vm.ResourceType)
            text: view.vm.ResourceCost > 0 ? view.vm.ResourceCost : Theme.quiet(Texts.of("Free"))
            affordable: view.vm.CanAfford
        }
        onBuilt: view.vm.OnBuildButtonPressed()
    }
}
