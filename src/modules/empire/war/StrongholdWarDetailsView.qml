import QtQuick

View {
    id: view

    readonly property var attack: view.vm.AttackPopup
    readonly property var complete: view.vm.CompletePopup

    component Heading: GameText { // of an empire's strongholds
        required property var vm
        required property string title

        strong: true
        text: title + (vm.SecondsSinceBattle < 0 ? "" : " · last attack " + Adapters.TimeSpanToLooseString(Math.max(1, vm.SecondsSinceBattle)) + " ago")

        ResyncTimer { vm: parent.vm; property: "SecondsSinceBattle"; running: view.isShown }
    }

    Countdown { id: change; vm: view.vm; running: view.isShown && !view.vm.IsOver }
    Sheet {
        title: "Stronghold War"
        subtitle: view.vm.IsOver ? "It is over" : (view.vm.IsUpcoming ? "It begins in " : "It ends in ") + change.text
        icon: "crossed-swords"
        tint: Theme.battle
        onClosed: view.vm.OnCloseButtonPressed()
        header: Medal {
            anchors.verticalCenter: parent.verticalCenter
            width: 40
            height: 40
            border.width: 2
            icon: "open-treasure-chest"
            tint: Theme.gold

            Touch {
                anchors.fill: parent
                anchors.margins: -4
                onTapped: view.vm.OnRewardInfoButtonPressed()
            }
        }
        footer: Column {
            width: parent.width
            spacing: 6

            GameText {
                width: parent.width
                horizontalAlignment: Text.AlignHCenter
                strong: true
                text: view.vm.IsScouting ? "The scouts ride out…" : view.attack.Tier === 0 ? "Every stronghold lies in ruins!"
                    : view.attack.RemainingBattleAttempts + " of " + view.attack.MaxBattleAttempts + " attacks left"
            }
            SlabButton {
                width: parent.width
                height: 62
                wide: true
                icon: "crossed-swords"
                tint: Theme.battle
                usable: view.attack.Tier > 0 && view.attack.RemainingBattleAttempts > 0 && !view.vm.IsUpcoming && !view.vm.IsOver
                text: view.attack.Tier > 0 ? "Attack stronghold " + view.attack.Tier : "No target left"
                onClicked: view.vm.OnAttackButtonPressed()
                onRefused: if (view.attack.RemainingBattleAttempts < 1 || view.vm.IsOver) view.attack.OnAttackButtonPressed()
            }
        }

        Flickable {
            id: page

            anchors.fill: parent
            clip: true
            contentHeight: column.height

            ScrollFade { of: page }
            Column {
                id: column

                width: parent.width
                spacing: Theme.gap

                WarBanner {
                    width: parent.width
                    player: view.vm.PlayerEmpireEntry
                    opponent: view.vm.OpponentEmpireEntry
                }
                Heading { vm: view.vm.PlayerEmpireEntry; title: "You destroy" }
                StrongholdRow { width: parent.width; vm: view.vm.PlayerEmpireEntry; tint: Theme.map }
                Heading { vm: view.vm.OpponentEmpireEntry; title: "They destroy" }
                StrongholdRow { width: parent.width; vm: view.vm.OpponentEmpireEntry; tint: Theme.battle }
            }
        }
    }
    Popup {
        visible: view.attack.IsActive
        icon: "crossed-swords"
        tint: Theme.battle
        title: view.attack.Tier > 0 ? "Stronghold " + view.attack.Tier : "No target left"
        onClosed: view.attack.OnExitButtonPressed()

        ProgressBar {
            width: parent.width
            value: view.attack.Destroyed
            fill: Theme.battle
        }
        GameText {
            width: parent.width
            horizontalAlignment: Text.AlignHCenter
            text: Adapters.FloatToExactPercentageString(view.attack.Destroyed) + " destroyed · " + view.attack.RemainingBattleAttempts + " of " + view.attack.MaxBattleAttempts + " attacks left"
        }
        ArmyFrameSubView { width: parent.width; vm: view.attack.ArmyFrame }
        SlabButton {
            width: parent.width
            height: 60
            wide: true
            tint: Theme.battle
            usable: view.attack.Tier > 0 && view.attack.RemainingBattleAttempts > 0 && !view.attack.IsScouting
            text: view.attack.IsScouting ? "The scouts ride out…" : "Scout it"
            onClicked: view.attack.OnAttackButtonPressed()
            onRefused: view.attack.OnAttackButtonPressed()
        }
    }
    EmpireAtWarPopup { vm: view.vm.EmpireDetailPopup }
    AttackResultsPopup { vm: view.vm.AttackResultsPopup }
    Popup {
        visible: view.vm.IsChestActive
        icon: "open-treasure-chest"
        tint: Theme.gold
        title: "For the winners"
        onClosed: view.vm.OnChestCloseButtonPressed()

        GameText {
            visible: view.vm.ChestContent.length + view.vm.ChestCards.length === 0
            width: parent.width
            horizontalAlignment: Text.AlignHCenter
            text: "Nobody knows yet what lies in it."
        }
        CardFlow {
            id: prizes

            Repeater {
                model: view.vm.ChestContent
                delegate: RewardCard {
                    required property var modelData

                    width: prizes.side
                    by: "ItemToResourceSprite"
                    value: modelData[0]
                    amount: Adapters.IntToCondensedNumberString(modelData[1])
                    text: Texts.of("ItemTypeEnum." + modelData[0])
                }
            }
            Repeater {
                model: view.vm.ChestCards
                delegate: RewardCard {
                    required property var modelData

                    width: prizes.side
                    icon: "card-random"
                    tint: [Theme.stone, Theme.stone, Theme.map, Theme.magic, Theme.gold][Math.min(modelData[0], 4)]
                    amount: modelData[1]
                    text: Texts.of("ItemRarityTypeEnum." + modelData[0]) + " cards"
                }
            }
        }
    }
    Popup {
        id: end

        // First what the player has done, or wants to know.
        visible: view.complete.IsActive && !view.vm.AttackResultsPopup.IsActive && !view.vm.EmpireDetailPopup.IsActive
        icon: view.complete.IsPlayerEmpireWinner ? "trophy" : "broken-shield"
        tint: view.complete.IsPlayerEmpireWinner ? Theme.gold : Theme.stone
        title: view.complete.IsPlayerEmpireWinner ? "Your empire has won!"
            : view.complete.IsOpponentEmpireWinner ? "They were stronger" : "The war is over"
        onClosed: view.complete.HasCollected ? view.complete.OnContinueButtonPressed() : view.complete.OnExitButtonPressed()

        WarBanner {
            width: parent.width
            player: view.complete.PlayerEmpireEntry
            opponent: view.complete.OpponentEmpireEntry
        }
        GameText {
            visible: !view.complete.HasPrize && !view.complete.HasCollected
            width: parent.width
            horizontalAlignment: Text.AlignHCenter
            text: "Its crates are for those who were members when it began."
        }
        SlabButton {
            readonly property bool opens: view.complete.HasPrize && !view.complete.HasCollected

            width: parent.width
            height: 62
            wide: true
            icon: opens ? "open-treasure-chest" : ""
            tint: opens ? Theme.go : Theme.map
            text: opens ? "Open your crate" : "Back to the city"
            onClicked: opens ? view.complete.OnCollectButtonPressed() : view.complete.OnContinueButtonPressed()
        }
    }
    Confetti { visible: end.visible && view.complete.IsPlayerEmpireWinner }
}
