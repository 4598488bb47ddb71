import QtQuick

EventCard {
    id: card

    tint: Theme.go
    logo: event.MerchantLogoUrl
    details: [
        Item {
            width: parent.width
            height: 64

            Rectangle {
                width: 86
                height: parent.height
                radius: 12
                color: Theme.paperShade

                Icon { anchors.centerIn: parent; width: 40; height: 40; name: "shop" }
            }
            WebPicture {
                width: 86
                height: parent.height
                around: "white"
                address: card.event.MerchantThumbnailUrl
            }
            Column {
                x: 98
                width: parent.width - x
                anchors.verticalCenter: parent.verticalCenter
                spacing: -2

                Title { width: parent.width; font.pixelSize: 18; elide: Text.ElideRight; text: card.event.MerchantName }
                GameText { width: parent.width; font.pixelSize: 14; maximumLineCount: 1; elide: Text.ElideRight; opacity: 0.8; text: card.event.Address }
                GameText { font.pixelSize: 14; strong: true; text: card.event.DistanceText }
            }
        },
        EventReward { event: card.event }
    ]

    Component.onCompleted: vm.LogMerchantInfo()

    EventCard.Action {
        text: Texts.of(card.event.IsClaimable ? "Events.View" : "Events.ViewOffer")
        onClicked: card.vm.OnViewPopupButtonPressed()
    }
}
