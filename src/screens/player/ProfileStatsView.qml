import QtQuick

View {
    id: view

    component Figure: Rectangle {
        property string icon
        property color tint
        property string value
        property string text

        width: (parent.width - 2 * Theme.gap) / 3
        height: 112
        radius: 16
        color: "white"
        border.color: Theme.paperShade
        border.width: 2

        Medal {
            anchors.horizontalCenter: parent.horizontalCenter
            y: 9
            width: 38
            height: 38
            icon: parent.icon
            tint: parent.tint
        }
        Title {
            anchors.horizontalCenter: parent.horizontalCenter
            y: 48
            width: parent.width - 8
            horizontalAlignment: Text.AlignHCenter
            fontSizeMode: Text.HorizontalFit
            minimumPixelSize: 12
            font.pixelSize: 22
            text: view.vm.StatsSetup && !view.vm.CouldNotFindPlayer ? parent.value : "–"
        }
        GameText {
            anchors.horizontalCenter: parent.horizontalCenter
            y: 76
            width: parent.width - 8
            height: 32
            horizontalAlignment: Text.AlignHCenter
            verticalAlignment: Text.AlignVCenter
            font.pixelSize: 13
            lineHeight: 0.8
            opacity: 0.75
            text: parent.text
        }
    }
    component Action: SlabButton {
        width: (parent.width - Theme.gap) / 2
        wide: true
    }

    Popup {
        widest: 460
        onClosed: view.vm.OnExitButtonPressed()

        Item {
            width: parent.width
            height: 132

            Rectangle {
                anchors.horizontalCenter: parent.horizontalCenter
                width: 124
                height: 124
                radius: 24
                color: Theme.paperShade
                border.color: Theme.ink
                border.width: 3

                SpriteImage {
                    anchors.fill: parent
                    anchors.margins: 8
                    by: "IntToProfilePicSpriteAdapter"
                    value: view.vm.ProfilePicID
                }
            }
        }
        Title {
            width: parent.width
            horizontalAlignment: Text.AlignHCenter
            font.pixelSize: Theme.huge
            fontSizeMode: Text.HorizontalFit
            minimumPixelSize: 14
            elide: Text.ElideRight
            text: view.vm.UserName
        }
        GameText {
            visible: view.vm.CouldNotFindPlayer
            width: parent.width
            horizontalAlignment: Text.AlignHCenter
            text: "There is nothing to tell about this player."
        }
        Row {
            width: parent.width
            spacing: Theme.gap

            Figure { icon: "crown"; tint: Theme.gold; value: Adapters.IntToNumberString(view.vm.TotalCrowns); text: "Crowns" }
            Figure { icon: "crossed-swords"; tint: Theme.battle; value: Adapters.IntToNumberString(view.vm.TotalBattles); text: Texts.of("ProfileStats.Stats.TotalBattles") }
            Figure { icon: "trophy"; tint: Theme.go; value: view.vm.FriendlyWinPercentage; text: Texts.of("ProfileStats.Stats.BattleWinPercentage") }
        }
        Flow {
            width: parent.width
            spacing: Theme.gap

            Action {
                visible: !view.vm.IsPlayer && view.vm.IsBaseInfoSet
                icon: "castle"
                tint: Theme.map
                text: Texts.of("ProfileStats.Buttons.VisitBase")
                onClicked: view.vm.OnVisitBasePressed()
            }
            Action {
                visible: view.vm.ShowInviteButton && !view.vm.IsPlayer
                icon: "envelope"
                text: "Invite"
                onClicked: view.vm.OnInviteButtonPush()
            }
            Action {
                visible: view.vm.ShowPromotePlayerButton
                icon: "upgrade"
                text: "Promote"
                onClicked: view.vm.OnPromoteButtonPressed()
            }
            Action {
                visible: view.vm.ShowDemotePlayerButton
                icon: "receive-money"
                tint: Theme.build
                text: "Demote"
                onClicked: view.vm.OnDemoteButtonPressed()
            }
            Action {
                visible: view.vm.ShowKickButton
                icon: "exit-door"
                tint: Theme.battle
                text: view.vm.ShowCancelEmpireInviteButton ? "Cancel invite" : "Kick"
                onClicked: view.vm.OnKickButtonPush()
            }
            Action {
                visible: view.vm.IsFriend
                icon: "cross-mark"
                tint: Theme.idle
                text: Texts.of("ProfileStats.Buttons.RemoveFriend")
                onClicked: view.vm.OnRemoveFriendPressed()
            }
        }
    }
}
