import QtQuick
import Game.Engine

View {
    id: view

    // The time until something, above its button: a long one needs room.
    component When: Rectangle {
        property string text
        required property Countdown end

        anchors.right: parent.right
        width: Math.max(row.side, words.width + 12)
        height: words.height + 6
        radius: 11
        color: Theme.bar

        Column {
            id: words

            anchors.centerIn: parent

            Title {
                anchors.horizontalCenter: parent.horizontalCenter
                font.pixelSize: 12
                color: "#f8d999"
                text: parent.parent.text
            }
            Title {
                anchors.horizontalCenter: parent.horizontalCenter
                font.pixelSize: 14
                color: "white"
                text: parent.parent.end.text
            }
        }
    }

    AndroidBackButtonHandler {
        removeOnInvoke: false
        onBackButtonFire: view.vm.WorldButton.OnWorldButtonPressed()
    }
    SafeZone {
        Row {
            id: row

            readonly property real side: Math.min(84, (view.width - 2 * Theme.margin - 3 * spacing) / 4)

            anchors.horizontalCenter: parent.horizontalCenter
            anchors.bottom: parent.bottom
            anchors.bottomMargin: Theme.margin
            spacing: Theme.gap

            SlabButton {
                width: row.side
                icon: "treasure-map"
                tint: Theme.map
                text: "World"
                onClicked: view.vm.WorldButton.OnWorldButtonPressed()

                AlertIconView {
                    vm: view.vm.WorldButton.AlertIcon
                    anchors.horizontalCenter: parent.right
                    anchors.horizontalCenterOffset: -6
                    y: -8
                }
            }
            SlabButton {
                width: row.side
                icon: view.vm.EmpireDetailsButton.EmpireFlagId > 0 ? "" : "crown"
                wide: false
                tint: Theme.gold
                text: "Empire"
                onClicked: view.vm.EmpireDetailsButton.OnButtonPressed()

                SpriteImage {
                    visible: view.vm.EmpireDetailsButton.EmpireFlagId > 0
                    anchors.horizontalCenter: parent.horizontalCenter
                    y: 7
                    width: 48
                    height: 48
                    by: "IntToEmpireSpritePicAdapter"
                    value: view.vm.EmpireDetailsButton.EmpireFlagId
                }
                AlertIconView {
                    vm: view.vm.EmpireDetailsButton.AlertIcon
                    anchors.horizontalCenter: parent.right
                    anchors.horizontalCenterOffset: -6
                    y: -8
                }
            }
            SlabButton {
                visible: view.vm.ChatButton.CanViewChat
                width: row.side
                icon: "discussion"
                tint: Theme.go
                text: "Chat"
                onClicked: view.vm.ChatButton.OnButtonPressed()

                AlertIconView {
                    vm: view.vm.ChatButton.AlertIcon
                    anchors.horizontalCenter: parent.right
                    anchors.horizontalCenterOffset: -6
                    y: -8
                }
            }
            ShopButton {
                width: row.side
                vm: view.vm.ShopButton
            }
        }
        // On the right above the row: what happens now.
        Column {
            anchors.right: row.right
            anchors.bottom: row.top
            anchors.bottomMargin: Theme.gap
            spacing: Theme.gap

            When {
                visible: view.vm.EventButton.ShowButton && !eventChange.isOver
                text: Texts.of(view.vm.EventButton.IsEventUpcoming ? "Events.EventStartsIn" : "Events.TimeLeft")
                end: eventChange
            }
            SlabButton {
                visible: view.vm.EventButton.ShowButton
                anchors.right: parent.right
                width: row.side
                icon: view.vm.EventButton.IsWar ? "crossed-swords" : "open-treasure-chest"
                tint: view.vm.EventButton.IsWar ? Theme.battle : Theme.gold
                text: eventChange.isOver ? "Over!" : view.vm.EventButton.IsWar ? "War" : "Chest"
                onClicked: view.vm.EventButton.OnButtonPressed()

                AlertIconView {
                    vm: view.vm.EventButton.AlertIcon
                    anchors.horizontalCenter: parent.right
                    anchors.horizontalCenterOffset: -6
                    y: -8
                }
                Countdown { id: eventChange; vm: view.vm.EventButton; running: view.isShown && view.vm.EventButton.ShowButton }
            }
            When {
                visible: view.vm.RevoltButton.HasRevolt && !voteEnd.isOver
                text: Texts.of("Events.TimeLeft")
                end: voteEnd
            }
            SlabButton {
                visible: view.vm.RevoltButton.HasRevolt
                anchors.right: parent.right
                width: row.side
                icon: "uprising"
                tint: Theme.battle
                text: "Revolt"
                onClicked: view.vm.RevoltButton.OnButtonPressed()

                Countdown { id: voteEnd; vm: view.vm.RevoltButton; running: view.isShown && view.vm.RevoltButton.HasRevolt }
            }
        }
    }
}
