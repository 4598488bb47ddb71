import QtQuick
import Game.Engine

View {
    id: view

    readonly property var gains: view.vm.PlayerResources
    readonly property real below: Theme.margin + (view.vm.ShowPlayerData ? 90 : 0) // names and loot

    AndroidBackButtonHandler {
        visible: view.vm.CanStopWaiting
        removeOnInvoke: false
        onBackButtonFire: view.vm.OnStopWaitingPressed()
    }
    SafeZone {
        BattleSide {
            id: player

            visible: view.vm.ShowPlayerData
            x: Theme.margin
            y: Theme.margin
            width: (parent.width - 2 * Theme.margin - Theme.gap) / 2
            icon: "crossed-swords"
            tint: Theme.battle
            caption: "Won so far"
            name: view.gains.PlayerUsername
            amounts: [view.gains.PlayerGold, view.gains.PlayerWood, view.gains.PlayerStone].map(bar => bar.GainedQuantity)
        }
        BattleSide {
            visible: player.visible // there is no loot in a war
            x: player.x + player.width + Theme.gap
            y: Theme.margin
            width: player.width
            icon: "shield"
            tint: Theme.map
            caption: "Left to win"
            name: view.vm.EnemyResources.EnemyUsername
            amounts: [view.vm.EnemyResources.Cells.Gold, view.vm.EnemyResources.Cells.Wood, view.vm.EnemyResources.Cells.Stone]
                .map(cell => cell.Quantity)
        }
        KeepClear { width: parent.width; height: retreat.y + retreat.height }
        DestructionBar {
            id: destruction

            anchors.horizontalCenter: parent.horizontalCenter
            y: view.below + 38
            width: Math.min(implicitWidth, parent.width - 2 * (retreat.x + retreat.width + Theme.gap))
            value: view.vm.DestructionPercentage
            text: view.vm.DestructionPercentageString
        }
        Title {
            x: Theme.margin
            y: view.below
            outlined: true
            font.pixelSize: 26
            color: view.vm.Timeleft <= 10 ? "#ff8a80" : "white"
            text: Adapters.FloatToTimeSpanString(view.vm.Timeleft)
        }
        Row {
            visible: view.vm.AvailableCrowns > 0
            anchors.right: parent.right
            anchors.rightMargin: Theme.margin
            y: view.below - 2
            spacing: 6

            Medal { width: 34; height: 34; icon: "crown"; tint: Theme.gold }
            Title { height: 34; verticalAlignment: Text.AlignVCenter; outlined: true; text: view.vm.AvailableCrowns }
        }
        DeployBar {
            id: army

            vm: view.vm.DeployBar
            anchors.bottom: parent.bottom
            anchors.bottomMargin: Theme.margin
            width: parent.width
        }
        // It asks nothing, so it lies far from where the player taps to send troops.
        SlabButton {
            id: retreat

            visible: view.vm.RetreatButtonIsActive && !view.vm.IsBeginning && !view.vm.IsWaiting
            x: Theme.margin
            y: view.below + 32
            width: 84
            height: 42
            tint: Theme.battle
            text: "Retreat"
            onClicked: view.vm.SurrenderFromBattle()
        }
        // In a tutorial somebody else explains it.
        Title {
            visible: retreat.visible && !view.vm.HasPlaced
            anchors.horizontalCenter: parent.horizontalCenter
            anchors.bottom: army.top
            anchors.bottomMargin: Theme.gap
            width: parent.width - 2 * Theme.margin
            horizontalAlignment: Text.AlignHCenter
            wrapMode: Text.WordWrap
            outlined: true
            font.pixelSize: 20
            text: "Tap the grass around the base to send in your troops!"

            KeepClear { anchors.fill: parent }
        }
        TimerCard {
            id: wait

            visible: view.vm.IsBeginning || view.vm.IsWaiting
            anchors.centerIn: parent
            width: Math.min(implicitWidth, parent.width - 2 * Theme.margin)
            text: view.vm.IsBeginning ? "The army takes its position…" : "Counting the spoils…"
            value: 1
        }
        SlabButton {
            visible: view.vm.CanStopWaiting
            wide: true
            anchors.horizontalCenter: parent.horizontalCenter
            anchors.top: wait.bottom
            anchors.topMargin: Theme.gap
            text: view.vm.IsBeginning ? "Back" : "Continue"
            onClicked: view.vm.OnStopWaitingPressed()
        }
    }
}
