import QtQuick

View {
    id: view

    readonly property bool summons: vm.IsSummoningCardDealer || vm.IsSummoningOutlawTrader

    ParcelChoice {
        vm: view.vm
        cancelable: view.vm.ShouldShowCancelButton
        hereText: view.summons ? Texts.of("LandClaim.SummonHere") : view.vm.ParcelSpawnTypeText
        buildText: Texts.of(view.summons ? "LandClaim.Summon" : "LandClaim.Build")
        buildIcon: view.summons ? "card-draw" : "hammer-nails"
        onBuilt: view.vm.OnBuildButtonPressed()
    }
}
