import QtQuick

View {
    id: view

    readonly property bool summons: vm.IsSummoningCardDealer || vm.IsSummoningOutlawTrader

    ParcelChoice {
        vm: view.vm
        cancelable: view.vm.ShouldShowCancelButton
        buildText: Texts.of(view.summons ? "LandClaim.Summon" : "LandClaim.Build")
        buildIcon: view.summons ? "card-draw" : "hammer-nails"
        onBuilt: view.vm.OnBuildButtonPressed()
    }
}
