import QtQuick
import Game.Engine

View {
    id: view

    function amountsOf(cells) {
        return vm.IsStrongholdWarReplay ? [] : [cells.Gold.Quantity, cells.Wood.Quantity, cells.Stone.Quantity];
    }

    AndroidBackButtonHandler {
        removeOnInvoke: false
        onBackButtonFire: view.vm.OnBackButtonPressed()
    }
    SafeZone {
        BattleSide {
            id: attacker

            x: Theme.margin
            y: Theme.margin
            width: (parent.width - 2 * Theme.margin - Theme.gap) / 2
            icon: "crossed-swords"
            tint: Theme.battle
            name: view.vm.AttackerResources.Username
            amounts: view.amountsOf(view.vm.AttackerResources)
        }
        BattleSide {
            x: attacker.x + attacker.width + Theme.gap
            y: Theme.margin
            width: attacker.width
            icon: "shield"
            tint: Theme.map
            name: view.vm.DefenderResources.Username
            amounts: view.amountsOf(view.vm.DefenderResources)
        }
        KeepClear { width: parent.width; height: destruction.y + destruction.height }
        DestructionBar {
            id: destruction

            anchors.horizontalCenter: parent.horizontalCenter
            y: Theme.margin + 128
            value: view.vm.DestructionPercentage
            text: view.vm.DestructionPercentageString
        }
        Column {
            anchors.horizontalCenter: parent.horizontalCenter
            anchors.bottom: parent.bottom
            anchors.bottomMargin: Theme.margin
            width: Math.min(parent.width - 2 * Theme.margin, 640)
            spacing: Theme.gap

            DeployBar {
                vm: view.vm.DeployBar
                x: -Theme.margin
                width: parent.width + 2 * Theme.margin
                canSelect: false
            }
            Rectangle {
                width: parent.width
                height: 68
                radius: 16
                color: Theme.bar
                border.color: "#66ffffff"
                border.width: 1

                Row {
                    anchors.verticalCenter: parent.verticalCenter
                    x: 8
                    spacing: 8

                    SlabButton {
                        wide: true
                        width: 56
                        icon: "return-arrow"
                        tint: Theme.battle
                        onClicked: view.vm.OnBackButtonPressed()
                    }
                    SlabButton {
                        wide: true
                        width: 56
                        icon: view.vm.IsPaused ? "play-button" : "pause-button"
                        tint: Theme.map
                        onClicked: view.vm.OnPauseButtonPressed()
                    }
                    SlabButton {
                        wide: true
                        width: 56
                        icon: "fast-forward-button"
                        tint: view.vm.IsDoubleSpeed ? Theme.go : Theme.map
                        onClicked: view.vm.OnSpeedButtonPressed()
                    }
                }
                Column {
                    x: 208
                    width: parent.width - x - 16
                    anchors.verticalCenter: parent.verticalCenter
                    spacing: 6

                    Title {
                        width: parent.width
                        horizontalAlignment: Text.AlignRight
                        outlined: true
                        font.pixelSize: 16
                        fontSizeMode: Text.HorizontalFit
                        text: Adapters.FloatToTimeSpanString(view.vm.CurrentBattleTime) + " / "
                            + Adapters.FloatToTimeSpanString(view.vm.TotalBattleTime)
                    }
                    ProgressBar {
                        width: parent.width
                        color: "#55ffffff"
                        value: view.vm.BattleTimePercentage
                    }
                }
            }
        }
    }
}
