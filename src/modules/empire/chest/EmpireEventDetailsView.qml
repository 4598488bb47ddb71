import QtQuick

View {
    id: view

    readonly property var chest: view.vm.ChestPopup

    Countdown { id: change; vm: view.vm; running: view.isShown }
    Sheet {
        title: "Eagle Token Chest"
        subtitle: view.vm.IsLive ? "It closes in " + change.text : view.vm.IsOver ? "It is closed, and yours to open"
            : change.isOver ? "It is closed" : "It opens in " + change.text
        icon: "open-treasure-chest"
        tint: Theme.gold
        subject: chest.visible
        onClosed: view.vm.OnExitButtonPressed()
        footer: SlabButton {
            readonly property bool joins: !view.vm.IsPlayerInEmpire
            readonly property bool gives: !joins && !view.vm.IsOver

            visible: view.vm.IsLive || view.vm.IsOver || view.vm.ShouldShowJoinEmpireButton
            width: parent.width
            height: 62
            wide: true
            tint: Theme.go
            usable: !view.vm.IsSending && (!gives || (view.vm.TokenCount > 0 && view.vm.PlayerDonation < view.vm.PlayerMaxDonation))
            text: joins ? "Find an empire" : view.vm.IsOver ? "Open the chest" : "Give eagle tokens"
            onClicked: joins ? view.vm.OnEmpiresViewButtonPressed() : view.vm.IsOver ? view.vm.OnEmpireChestCollectButtonPressed() : view.vm.OnDonateButtonPressed()
            onRefused: if (!view.vm.IsSending) view.vm.OnDonateButtonPressed()
        }

        Column {
            id: head

            width: parent.width
            spacing: 8

            Item { // the chest's tiers, over how far it is filled
                id: chest

                readonly property bool isFull: view.vm.ReachedTier > 0 && view.vm.TotalDonationAmount >= view.vm.MaxDonationAmount

                visible: view.vm.IsLive || view.vm.IsOver
                width: parent.width
                height: 126

                ProgressBar {
                    x: 6
                    y: 84
                    width: parent.width - 12
                    height: 16
                    value: view.vm.MaxDonationAmount > 0 ? view.vm.TotalDonationAmount / view.vm.MaxDonationAmount : 0
                    fill: Theme.gold
                }
                Repeater {
                    model: view.vm.Tiers
                    delegate: Item {
                        id: tier

                        required property var modelData
                        readonly property bool isReached: view.vm.ReachedTier >= modelData.Tier

                        x: Math.min(chest.width - width, Math.max(0, 6 + (chest.width - 12) * modelData.Tokens / Math.max(1, view.vm.MaxDonationAmount) - width / 2))
                        width: 76
                        height: 80

                        SpriteImage {
                            anchors.horizontalCenter: parent.horizontalCenter
                            y: -4
                            width: 68
                            height: 68
                            picture: "qrc:/sprites/goods/EagleChest" + Math.min(tier.modelData.Tier, 3) + ".png"
                            gray: !tier.isReached
                        }
                        GameText {
                            anchors.horizontalCenter: parent.horizontalCenter
                            y: 60
                            strong: true
                            font.pixelSize: 14
                            text: tier.modelData.Tokens
                        }
                        Touch {
                            anchors.fill: parent
                            onTapped: view.vm.OnInfoButtonPressed(tier.modelData.Tier)
                        }
                    }
                }
                GameText {
                    anchors.horizontalCenter: parent.horizontalCenter
                    y: 102
                    strong: true
                    text: view.vm.TotalDonationAmount + " / " + view.vm.MaxDonationAmount + " eagle tokens"
                }
            }
            GameText { // what that has earned
                visible: chest.visible
                width: parent.width
                horizontalAlignment: Text.AlignHCenter
                text: view.vm.IsOver || chest.isFull ? Texts.of("EmpireEvent.RewardEarned", [view.vm.ReachedTier])
                    : Texts.of(view.vm.ReachedTier > 0 ? "Events.Subtext2" : "Events.Subtext2.ZeroTier", [view.vm.ReachedTier])
            }
            CalmTitle {
                visible: chest.visible
                font.pixelSize: 18
                label: Texts.of("Events.Members.Title", [view.vm.MemberCount + "/" + view.vm.MemberCapacity])
            }
            Item {
                visible: !chest.visible
                width: parent.width
                height: 190

                Medal {
                    anchors.horizontalCenter: parent.horizontalCenter
                    y: 20
                    width: 90
                    height: 90
                    icon: "locked-chest"
                    tint: Theme.idle
                }
                GameText {
                    width: parent.width
                    y: 122
                    horizontalAlignment: Text.AlignHCenter
                    text: !view.vm.IsPlayerInEmpire ? "Members of an empire fill it together. Join one to take part!"
                        : change.isOver ? "Its prizes are shared out. Tokens that you gather now go into the next one."
                        : "Gather eagle tokens until then: the temple gives them for gifts."
                }
            }
        }
        ScrollList {
            visible: view.vm.IsPlayerInEmpire
            anchors.fill: parent
            anchors.topMargin: head.height + Theme.gap
            model: chest.visible ? view.vm.EmpireMemberCards : null
            delegate: EmpireMemberCardView {
                width: ListView.view.width
                amount: vm.CrownAmount + " / " + view.vm.PlayerMaxDonation
                counted: "eagle-emblem"
            }
        }
    }
    Popup {
        visible: view.vm.DonationGizmoIsActive
        title: "Eagle tokens"
        onClosed: view.vm.OnCancelDonationButtonPressed()

        SpriteImage { anchors.horizontalCenter: parent.horizontalCenter; width: 92; height: 92; by: "ItemToResourceSprite"; value: "Token" }
        AmountChooser {
            anchors.horizontalCenter: parent.horizontalCenter
            amount: view.vm.PendingDonationAmount
            onAdded: view.vm.OnIncrementDonationButtonPressed()
            onRemoved: view.vm.OnDecrementDonationButtonPressed()
        }
        GameText {
            width: parent.width
            horizontalAlignment: Text.AlignHCenter
            text: "You keep " + Math.max(0, view.vm.TokenCount - view.vm.PendingDonationAmount)
        }
        SlabButton {
            width: parent.width
            height: 60
            wide: true
            tint: Theme.go
            pays: true
            text: "Give them"
            usable: view.vm.PendingDonationAmount > 0
            onClicked: view.vm.OnConfirmDonationButtonPressed()
            onRefused: view.vm.OnConfirmDonationButtonPressed()
        }
    }
    Popup {
        visible: view.chest.IsActive
        icon: "open-treasure-chest"
        tint: Theme.gold
        title: "Tier " + view.chest.Tier + " chest"
        onClosed: view.chest.OnCloseButtonPressed()

        GameText { width: parent.width; horizontalAlignment: Text.AlignHCenter; text: view.chest.DetailsText }
        CardFlow {
            id: prizes

            Repeater {
                model: view.chest.Prizes
                delegate: RewardCard {
                    required property int index
                    required property var modelData

                    width: prizes.side
                    by: "ItemToResourceSprite"
                    value: modelData[0]
                    amount: Adapters.IntToCondensedNumberString(modelData[1])
                    text: Texts.of("ItemTypeEnum." + modelData[0])
                    chosen: view.chest.SelectedSlot === index + 1
                    tint: Theme.go
                    onClicked: view.chest.SelectPrize(index + 1)
                }
            }
        }
        SlabButton {
            visible: view.chest.CanClaim
            width: parent.width
            height: 60
            wide: true
            tint: Theme.go
            usable: view.chest.SelectedSlot > 0 && !view.chest.IsSending
            text: "Take it"
            onClicked: view.chest.OnClaimButtonPressed()
            onRefused: view.chest.OnClaimButtonPressed()
        }
    }
    TradeBonusPopup { vm: view.chest.Prize }
}
