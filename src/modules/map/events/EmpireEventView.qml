import QtQuick

EventCard {
    id: card

    tint: Theme.gold
    text: vm.Description

    EventCard.Action {
        tint: Theme.gold
        text: "Take part"
        onClicked: card.vm.OnViewPopupButtonPressed()
    }
}
