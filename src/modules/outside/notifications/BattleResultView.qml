import QtQuick

View {
    id: view

    Popup {
        title: Texts.of("BattleResult.Title")
        onClosed: view.vm.OnReturnButtonClicked()

        ScrollList {
            width: parent.width
            height: Math.min(contentHeight, view.height * 0.55)
            model: view.vm.BattleRaidEntrys
            delegate: ListRow {
                required property var row

                width: ListView.view.width
                icon: row.WasDefeated ? "broken-shield" : "shield"
                tint: row.WasDefeated ? Theme.battle : Theme.go
                title: row.UserName
                subtitle: Texts.of(row.WasDefeated ? "Inbox.BaseAttacked.DefensesLost" : "Inbox.BaseAttacked.DefensesWon")
                details: [
                    Loot { kind: "Gold"; amount: row.GoldAmount },
                    Loot { kind: "Wood"; amount: row.WoodAmount },
                    Loot { kind: "Stone"; amount: row.StoneAmount }
                ]

                Column {
                    spacing: 2

                    GameText {
                        anchors.right: parent.right
                        opacity: 0.75
                        font.pixelSize: 13
                        text: Texts.of("Inbox.BaseAttacked.Ago", [Adapters.TimeSpanToLooseString(Math.max(1, row.TimeAgo))])
                    }
                    Row {
                        visible: row.CrownAmount > 0
                        anchors.right: parent.right
                        spacing: 4

                        Medal { width: 24; height: 24; border.width: 0; icon: "crown"; tint: Theme.gold }
                        Title { font.pixelSize: 16; text: (row.WasDefeated ? "−" : "+") + row.CrownAmount }
                    }
                }
            }
        }
        SlabButton {
            anchors.horizontalCenter: parent.horizontalCenter
            text: Texts.of("BattleResult.Return")
            onClicked: view.vm.OnReturnButtonClicked()
        }
    }

    // What the attacker carried off.
    component Loot: Row {
        property string kind
        property int amount

        visible: amount > 0
        spacing: 2

        SpriteImage { width: 24; height: 24; by: "ItemToResourceSprite"; value: parent.kind }
        Title { font.pixelSize: 15; color: Theme.battle; text: "−" + Adapters.IntToCondensedNumberString(parent.amount) }
    }
}
