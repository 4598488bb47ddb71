import QtQuick
import Game.Engine

// The stars come one by one; then the player reads what the battle has brought.
View {
    id: view

    readonly property color tone: view.vm.IsVictory ? Theme.go : Theme.battle

    onIsShownChanged: if (isShown) arrive.restart()
    Component.onCompleted: arrive.restart()

    AndroidBackButtonHandler {
        removeOnInvoke: false
        onBackButtonFire: view.vm.ReturnToMapView()
    }
    SequentialAnimation {
        id: arrive

        ScriptAction { script: stars.shown = 0 }
        PauseAnimation { duration: Theme.slow }
        SequentialAnimation {
            loops: 3
            ScriptAction { script: view.vm.PlayStarSound(stars.shown++) }
            PauseAnimation { duration: 350 }
        }
        ScriptAction { script: stars.shown = 3 } // a late frame skips a loop, and its star
    }
    Rectangle {
        anchors.fill: parent
        gradient: Gradient {
            GradientStop { position: 0; color: "#992b2140" }
            GradientStop { position: 0.5; color: "#332b2140" }
            GradientStop { position: 1; color: "#992b2140" }
        }
        MouseArea { anchors.fill: parent }
    }
    SafeZone {
        KeepClear { anchors.fill: panel; anchors.topMargin: -60 }
        Panel {
            id: panel

            anchors.centerIn: parent
            anchors.verticalCenterOffset: 30
            width: Math.min(440, parent.width - 2 * Theme.margin)
            height: body.height + 2 * padding

            NumberAnimation on scale { running: view.isShown; from: 0.9; to: 1; duration: Theme.calm; easing.type: Easing.OutBack }

            Column {
                id: body

                width: parent.width
                topPadding: stars.visible ? 58 : 8
                spacing: Theme.gap

                Title {
                    anchors.horizontalCenter: parent.horizontalCenter
                    font.pixelSize: 40
                    color: view.tone
                    style: Text.Outline
                    styleColor: Theme.ink
                    text: view.vm.IsOfWar ? (view.vm.Destruction > 0 ? "Well fought!" : "Battle over") : view.vm.IsVictory ? "Victory!" : "Defeat"
                }
                GameText {
                    visible: view.vm.IsReplayShown
                    width: parent.width
                    horizontalAlignment: Text.AlignHCenter
                    text: view.vm.IsVictory ? "The base held out" : "The attacker carried this off"
                }
                GameText {
                    visible: view.vm.IsUnconfirmed
                    width: parent.width
                    horizontalAlignment: Text.AlignHCenter
                    wrapMode: Text.WordWrap
                    text: view.vm.IsRefused ? "The server has not accepted this result." : "The connection was lost: this result is not confirmed yet."
                }
                CalmTitle {
                    visible: view.vm.IsOfWar
                    width: parent.width
                    horizontalAlignment: Text.AlignHCenter
                    font.pixelSize: 32
                    color: Theme.battle
                    label: Adapters.FloatToExactPercentageString(view.vm.Destruction) + " " + Texts.of("Destruction", [], "DESTRUCTION")
                }
                Row {
                    id: loot

                    visible: !view.vm.IsOfWar && !(view.vm.IsReplayShown && view.vm.IsVictory)
                    anchors.horizontalCenter: parent.horizontalCenter
                    spacing: Theme.gap

                    Repeater {
                        model: [[1, view.vm.GoldRewards], [2, view.vm.WoodRewards], [3, view.vm.StoneRewards]]

                        RewardCard {
                            required property var modelData
                            property real counted: 0

                            NumberAnimation on counted { to: modelData[1]; duration: 1200; easing.type: Easing.OutCubic }

                            width: Math.min(92, (body.width - 2 * loot.spacing) / 3)
                            height: 92
                            by: "ItemToResourceSprite"
                            value: modelData[0]
                            tint: Theme.resource(modelData[0])
                            amount: (view.vm.IsReplayShown && counted >= 1 ? "−" : "") + Adapters.IntToCondensedNumberString(Math.round(counted))
                            amountTint: view.vm.IsReplayShown ? Theme.battle : Theme.ink
                        }
                    }
                }
                Row {
                    visible: view.vm.GainedCrowns !== 0
                    anchors.horizontalCenter: parent.horizontalCenter
                    spacing: 8

                    Medal { width: 34; height: 34; icon: "crown"; tint: Theme.gold }
                    Title { height: 34; verticalAlignment: Text.AlignVCenter; text: (view.vm.GainedCrowns > 0 ? "+" : "") + view.vm.GainedCrowns }
                }
                Title {
                    visible: view.vm.LostTroops.count > 0
                    anchors.horizontalCenter: parent.horizontalCenter
                    text: "Lost troops"
                }
                Flow {
                    id: lost

                    readonly property real side: Math.min(60, (parent.width - 30) / 6) // six in a row

                    visible: view.vm.LostTroops.count > 0
                    anchors.horizontalCenter: parent.horizontalCenter
                    width: Math.min(6, view.vm.LostTroops.count) * (side + 6) - 6
                    spacing: 6

                    Repeater {
                        model: view.vm.LostTroops

                        SpriteImage {
                            required property var row

                            width: lost.side
                            height: lost.side
                            by: "TroopTypeEnumToPortraitSprite"
                            value: row.TroopType

                            CountTag {
                                anchors { right: parent.right; bottom: parent.bottom; margins: -3 }
                                sign: "−"
                                count: parent.row.Count
                            }
                        }
                    }
                }
                Row {
                    anchors.horizontalCenter: parent.horizontalCenter
                    topPadding: 6
                    spacing: Theme.gap
                    scale: Math.min(1, parent.width / width)

                    SlabButton {
                        visible: view.vm.IsReplayShown
                        wide: true
                        icon: "anticlockwise-rotation"
                        tint: Theme.map
                        text: "Watch again"
                        onClicked: view.vm.OnReplayButtonPressed()
                    }
                    SlabButton {
                        wide: true
                        icon: "treasure-map"
                        text: "Return"
                        onClicked: view.vm.ReturnToMapView()
                    }
                }
            }
        }
        Row {
            id: stars

            property int shown: 0

            visible: !view.vm.IsReplayShown && !view.vm.IsOfWar
            anchors.horizontalCenter: panel.horizontalCenter
            anchors.bottom: panel.top
            anchors.bottomMargin: -56
            spacing: 2

            Repeater {
                model: [view.vm.FirstStarIsLit, view.vm.SecondStarIsLit, view.vm.ThirdStarIsLit]

                BattleStar {
                    required property bool modelData
                    required property int index

                    width: index === 1 ? 112 : 88
                    y: index === 1 ? 0 : 24
                    lit: modelData && stars.shown > index
                }
            }
        }
    }
    Confetti { running: view.isShown && view.vm.IsVictory && stars.visible && stars.shown === 3 }
}
