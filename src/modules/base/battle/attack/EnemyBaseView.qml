import QtQuick
import Game.Engine

View {
    id: view

    readonly property var battle: view.vm.Battle
    readonly property var gains: battle.PlayerResources

    AndroidBackButtonHandler {
        removeOnInvoke: false
        onBackButtonFire: view.vm.ReturnToMap()
    }
    SafeZone {
        BattleSide {
            id: player

            x: Theme.margin
            y: Theme.margin
            width: (parent.width - 2 * Theme.margin - Theme.gap) / 2
            icon: "crossed-swords"
            tint: Theme.battle
            caption: "In your stores"
            name: view.gains.PlayerUsername
            amounts: [view.gains.PlayerGold, view.gains.PlayerWood, view.gains.PlayerStone].map(bar => bar.QuantityShown)
        }
        BattleSide {
            x: player.x + player.width + Theme.gap
            y: Theme.margin
            width: player.width
            icon: "shield"
            tint: Theme.map
            caption: "To be won"
            name: view.battle.EnemyResources.EnemyUsername
            amounts: [view.battle.EnemyResources.Cells.Gold, view.battle.EnemyResources.Cells.Wood, view.battle.EnemyResources.Cells.Stone]
                .map(cell => cell.Quantity)
        }
        KeepClear { width: parent.width; height: crowns.y + crowns.height }
        Row {
            id: crowns

            visible: view.battle.AvailableCrowns > 0
            anchors.right: parent.right
            anchors.rightMargin: Theme.margin
            y: Theme.margin + 88
            spacing: 6

            Medal { width: 34; height: 34; icon: "crown"; tint: Theme.gold }
            Title { height: 34; verticalAlignment: Text.AlignVCenter; outlined: true; text: "+" + view.battle.AvailableCrowns }
        }
        DeployBar {
            vm: view.battle.DeployBar
            width: parent.width
            anchors.bottom: buttons.top
            anchors.bottomMargin: Theme.gap
        }
        Row {
            id: buttons

            anchors.horizontalCenter: parent.horizontalCenter
            anchors.bottom: parent.bottom
            anchors.bottomMargin: Theme.margin
            spacing: Theme.gap

            WorldButtonView { visible: !view.vm.MustAttack; vm: view.vm.WorldButton; width: 84 }
            SlabButton {
                width: 190
                icon: "crossed-swords"
                tint: Theme.battle
                text: "Attack"
                enabled: view.vm.CanClickAttackButton
                onClicked: view.vm.BaseViewStateBattlePrep()

                PointingArrow { visible: view.vm.MustAttack }
            }
        }
    }
}
