import QtQuick

View {
    id: view

    readonly property bool summons: vm.IsSummoningCardDealer || vm.IsSummoningOutlawTrader
    readonly property bool isBuilding: vm.IsBuilding
    onIsBuildingChanged: if (isBuilding) isCalling = summons // which ends here
    property bool isCalling: false

    ParcelChoice {
        vm: view.vm
        cancelable: view.vm.ShouldShowCancelButton
        hereText: view.summons ? Texts.of("LandClaim.SummonHere") : view.vm.ParcelSpawnTypeText
        waitText: Texts.of(view.isCalling ? "LandClaim.Calling" : "LandClaim.Waiting")
        buildText: Texts.of(view.summons ? "LandClaim.Summon" : "LandClaim.Build")
        buildIcon: view.summons ? "card-draw" : "hammer-nails"
        onBuilt: view.vm.OnBuildButtonPressed()
    }
}
