import QtQuick

EventCard {
    id: card

    tint: "#d99a1e"
    title: vm.Title
    text: vm.Description

    EventCard.Action {
        tint: Theme.gold
        text: Texts.of("Events.Leaderboard")
        onClicked: card.vm.OnLeaderboardButtonPressed()
    }
    EventCard.Action {
        tint: Theme.map
        text: Texts.of("Events.Terms")
        onClicked: card.vm.OnTermsAndConditionsPressed()
    }
}
