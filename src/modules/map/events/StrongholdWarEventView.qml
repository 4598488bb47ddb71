import QtQuick

EventCard {
    id: card

    tint: Theme.battle
    text: vm.Description
    time: vm.ShowTimer && !end.isOver ? Theme.quiet(vm.TimerText) + " " + end.text : vm.DeadlineText

    Countdown { id: end; vm: card.vm }
    ResyncTimer { vm: card.vm; property: "TimerText" } // it begins, and then it ends
    EventCard.Action {
        tint: Theme.battle
        text: Texts.of("Events.LearnMore")
        onClicked: card.vm.OnLearnMoreButtonPressed()
    }
}
