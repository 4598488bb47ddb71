import QtQuick

LeaderboardPlace {
    id: place

    icon: "present"

    PrizeButton { onClicked: place.vm.OnContestPrizeDetailsButtonClicked() }
}
