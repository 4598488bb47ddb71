import QtQuick

EventCard {
    id: card

    tint: Theme.magic

    EventCard.Action {
        tint: Theme.gold
        text: Texts.of("Events.Leaderboard")
        onClicked: card.vm.OnViewLeaderboardButtonPressed()
    }
}
