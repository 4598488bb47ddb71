import QtQuick

LeaderboardPlace {
    id: place

    by: "IntToEmpireSpritePicAdapter"
    icon: "village"
    amount: vm.LeaderboardValueString

    PrizeButton { onClicked: place.vm.OnContestPrizeDetailsButtonClicked() }
}
