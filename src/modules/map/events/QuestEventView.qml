import QtQuick

EventCard {
    id: card

    tint: Theme.build
    details: EventReward { event: card.event }

    EventCard.Action {
        tint: Theme.build
        text: Texts.of("Events.View")
        onClicked: card.vm.OnViewPopupButtonPressed()
    }
}
