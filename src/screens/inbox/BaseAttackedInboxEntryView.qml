import QtQuick

InboxRow {
    id: row

    isPlayer: true
    by: "IntToProfilePicSpriteAdapter"
    value: vm.AvatarID
    title: vm.UserName
    text: Texts.of("Inbox.BaseAttacked.AttackedYourBase") + " " + Texts.of(vm.AttackerWon ? "Inbox.BaseAttacked.DefensesLost" : "Inbox.BaseAttacked.DefensesWon")

    component Amount: Row {
        property alias icon: medal.icon
        property alias tint: medal.tint
        property int amount

        visible: amount !== 0
        spacing: 3

        Medal {
            id: medal

            width: 24
            height: 24
            border.width: 0
        }
        GameText {
            anchors.verticalCenter: parent.verticalCenter
            strong: true
            font.pixelSize: 14
            text: (parent.amount > 0 ? "+" : "") + Adapters.IntToCondensedNumberString(parent.amount)
        }
    }

    details: [
        Row {
            visible: row.vm.AttackerWon
            spacing: 1

            Repeater {
                model: 3
                Medal {
                    required property int index

                    width: 24
                    height: 24
                    border.width: 0
                    icon: "round-star"
                    tint: index < row.vm.Stars ? Theme.gold : Theme.paperShade
                }
            }
        },
        Amount { icon: "two-coins"; tint: Theme.gold; amount: -row.vm.GoldResourceAmount },
        Amount { icon: "log"; tint: Theme.wood; amount: -row.vm.WoodResourceAmount },
        Amount { icon: "stone-block"; tint: Theme.stone; amount: -row.vm.StoneResourceAmount },
        Amount { icon: "crown"; tint: Theme.gold; amount: row.vm.PlayerEarnedCrowns },
        GameText {
            visible: row.vm.RetaliationStreak > 0
            strong: true
            font.pixelSize: 14
            text: Texts.of("Inbox.BaseAttacked.Streak") + " " + row.vm.RetaliationStreak
        }
    ]
    InboxRow.Action {
        icon: width < 130 ? "" : "film-projector" // a narrow one is filled by its label
        tint: Theme.map
        text: Texts.of("Inbox.BaseAttacked.Replay")
        onClicked: row.vm.OnReplayPressed()
    }
    InboxRow.Action {
        icon: width < 130 ? "" : "crossed-swords"
        tint: Theme.battle
        usable: !row.vm.UserRetaliated && !row.vm.IsSeeking
        text: Texts.of("Inbox.BaseAttacked.Retaliate")
        onClicked: row.vm.OnRetaliatePressed()
        onRefused: row.vm.OnRetaliatePressed()
    }
}
