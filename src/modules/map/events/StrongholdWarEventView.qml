import QtQuick

EventCard {
    id: card

    tint: Theme.battle
    text: vm.Description
    time: vm.ShowTimer ? Theme.quiet(vm.TimerText) + " " + Adapters.TimeSpanToFriendlyString(vm.SecondsLeft) : vm.DeadlineText

    ResyncTimer { vm: card.vm; property: "SecondsLeft" }
    EventCard.Action {
        tint: Theme.battle
        text: Texts.of("Events.LearnMore")
        onClicked: card.vm.OnLearnMoreButtonPressed()
    }
}
