import QtQuick

View {
    id: view

    readonly property var event: vm.EventItemSubViewModel
    readonly property bool isOffer: event.EventCategory === "MerchantPOI"
    readonly property bool needsCard: isOffer && !vm.IsCreditCardConnected
    readonly property bool isAccepted: event.IsClaimable || event.IsActivated && event.IsAvailable && !vm.CanBeAccepted

    onHasArrivedChanged: if (hasArrived) vm.LogMerchantInfo()

    Countdown { id: end; vm: view.event }
    Popup {
        visible: !view.vm.IsPreVisaViewVisible
        widest: 440
        title: view.event.Title
        onClosed: view.vm.OnExitButtonPressed()

        Rectangle {
            width: parent.width
            height: view.height < 700 ? 84 : 116
            radius: 14
            gradient: Gradient {
                GradientStop { position: 0; color: Qt.lighter(Theme.map, 1.25) }
                GradientStop { position: 1; color: Theme.map }
            }

            Item {
                anchors.fill: parent
                clip: true

                Rays { anchors.centerIn: parent; width: 260; height: width; tint: "white" }
            }
            SpriteImage {
                anchors.centerIn: parent
                width: 84
                height: 84
                by: "EventTypeToSpriteAdapter"
                value: view.event.EventType
            }
            WebPicture {
                anchors.fill: parent
                radius: 14
                address: view.event.MerchantBackgroundImageUrl
            }
        }
        Item {
            width: parent.width
            height: 48
            visible: view.event.MerchantName !== ""

            Medal { width: 48; height: 48; round: false; border.width: 0; icon: "shop"; tint: Theme.go }
            WebPicture { width: 48; height: 48; address: view.event.MerchantLogoUrl }
            Column {
                x: 58
                width: parent.width - x
                anchors.verticalCenter: parent.verticalCenter
                spacing: -2

                Title { width: parent.width; font.pixelSize: 18; elide: Text.ElideRight; text: view.event.MerchantName }
                GameText {
                    width: parent.width
                    font.pixelSize: 14
                    maximumLineCount: 1
                    elide: Text.ElideRight
                    text: [view.event.DistanceText, view.event.Address].filter(part => part !== "").join(" · ")
                }
            }
        }
        GameText {
            width: parent.width
            visible: text !== ""
            text: view.event.Description
        }
        Rectangle {
            width: parent.width
            height: Math.max(62, terms.height + 16)
            visible: view.event.RewardCount > 0
            radius: 14
            color: Theme.pale(Theme.gold)
            border.color: Theme.gold
            border.width: 2

            SpriteImage { id: reward; x: 10; anchors.verticalCenter: parent.verticalCenter; width: 48; height: 48; by: "ItemToResourceSprite"; value: view.event.RewardType }
            CountTag { anchors.right: reward.right; anchors.bottom: reward.bottom; anchors.margins: -4; count: view.event.RewardCount }
            Column {
                id: terms

                x: 70
                width: parent.width - x - 12
                anchors.verticalCenter: parent.verticalCenter

                GameText {
                    width: parent.width
                    strong: true
                    lineHeight: 0.9
                    text: view.vm.IsLoadComplete ? view.vm.RewardText : "…"
                }
                GameText {
                    width: parent.width
                    visible: view.event.MinPurchase > 0
                    font.pixelSize: 14
                    text: Texts.of("Events.MinPurchase", [Adapters.FloatToMoneyString(view.event.MinPurchase)])
                }
            }
        }
        GameText {
            width: parent.width
            visible: !view.event.IsAvailable || view.event.IsTimerVisible && !end.isOver
            horizontalAlignment: Text.AlignHCenter
            strong: true
            text: !view.event.IsAvailable ? Texts.of("Events.EventIsOver")
                : Texts.of(view.event.IsUpcoming ? "Events.BeginsWithin" : view.event.IsClaimable ? "Events.EarnWithin" : "Events.EndsWithin", [end.text])
        }
        GameText {
            width: parent.width
            visible: text !== ""
            horizontalAlignment: Text.AlignHCenter
            opacity: 0.65
            font.pixelSize: Theme.small
            lineHeight: 0.9
            text: view.vm.DisclaimerText
        }
        SlabButton {
            anchors.horizontalCenter: parent.horizontalCenter
            visible: view.vm.CanBeAccepted
            icon: view.needsCard ? "id-card" : ""
            wide: true
            text: Texts.of(view.needsCard ? "Events.LinkCard" : "Events.Accept")
            onClicked: view.needsCard ? view.vm.OnConnectButtonPressed() : view.vm.OnAcceptButtonPressed()
        }
        GameText {
            anchors.horizontalCenter: parent.horizontalCenter
            visible: view.vm.CanBeAccepted && view.isOffer && !view.needsCard
            font.underline: true
            text: Texts.of("Events.OtherCard")

            Touch {
                anchors.fill: parent
                anchors.margins: -10
                onTapped: view.vm.OnConnectButtonPressed()
            }
        }
        Row {
            anchors.horizontalCenter: parent.horizontalCenter
            visible: view.isAccepted
            spacing: 6

            Medal { width: 30; height: 30; border.width: 0; icon: "check-mark"; tint: Theme.go }
            Title { anchors.verticalCenter: parent.verticalCenter; text: Texts.of("Events.Accepted") }
        }
    }
    Popup {
        visible: view.vm.IsPreVisaViewVisible
        title: Texts.of("Events.LinkCard.Title")
        icon: "id-card"
        tint: Theme.go
        onClosed: view.vm.OnPreVisaExitButtonPressed()

        Repeater {
            model: [{ icon: "id-card", text: "Events.LinkCard.Link" }, { icon: "pay-money", text: "Events.LinkCard.Pay" }, { icon: "present", text: "Events.LinkCard.Earn" }]

            DetailRow {
                required property var modelData

                width: parent.width
                icon: modelData.icon
                tint: Theme.go
                text: Texts.of(modelData.text, [view.event.MerchantName])
            }
        }
        SlabButton {
            anchors.horizontalCenter: parent.horizontalCenter
            text: Texts.of("Events.LinkCard")
            onClicked: view.vm.OnPreVisaConnectButtonPressed()
        }
    }
}
