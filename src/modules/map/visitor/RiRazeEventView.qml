import QtQuick

EventCard {
    id: card

    tint: "#3fa39b"
    text: vm.Description
    details: ProgressLine {
        width: parent.width
        visible: card.vm.IsCollectionBarVisible
        text: card.vm.TimeFeathersCollected + (card.vm.MaxTimeFeathers > 0 ? "/" + card.vm.MaxTimeFeathers : "")
        value: card.vm.MaxTimeFeathers > 0 ? card.vm.TimeFeathersCollected / card.vm.MaxTimeFeathers : 1
    }

    EventCard.Action {
        visible: card.vm.IsPrizeButtonVisible
        text: card.vm.ClaimButtonText
        onClicked: card.vm.OnClaimButtonPressed()
    }
    EventCard.Action {
        visible: card.vm.IsActivateButtonVisible || card.vm.IsCollectionBarVisible
        tint: card.tint
        text: Texts.of("Events.RiRaze.View")
        onClicked: card.vm.OnViewPopupButtonPressed()
    }
}
