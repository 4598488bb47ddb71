import QtQuick

LeaderboardPlace {
    id: place

    by: "IntToEmpireSpritePicAdapter"
    icon: "village"
    amount: vm.LeaderboardValueString
    onClicked: vm.OnEmpireBannerClicked()

    PrizeButton { onClicked: place.vm.OnContestPrizeDetailsButtonClicked() }
}
