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
    // What the viewer may do here.
    readonly property var actions: [
        { is: !vm.IsPlayer && vm.IsBaseInfoSet, icon: "castle", tint: Theme.map, text: Texts.of("ProfileStats.Buttons.VisitBase"), press: () => vm.OnVisitBasePressed() },
        { is: vm.ShowInviteButton && !vm.IsPlayer, icon: "envelope", tint: Theme.go, text: "Invite", press: () => vm.OnInviteButtonPush() },
        { is: vm.ShowPromotePlayerButton, icon: "upgrade", tint: Theme.go, text: "Promote", press: () => vm.OnPromoteButtonPressed() },
        { is: vm.ShowDemotePlayerButton, icon: "uprising", tint: Theme.build, text: "Demote", press: () => vm.OnDemoteButtonPressed() },
        { is: vm.ShowKickButton, icon: "exit-door", tint: Theme.battle, text: vm.ShowCancelEmpireInviteButton ? "Cancel invite" : "Kick", press: () => vm.OnKickButtonPush() },
        { is: vm.IsFriend, icon: "cross-mark", tint: Theme.battle, text: Texts.of("ProfileStats.Buttons.RemoveFriend"), press: () => vm.OnRemoveFriendPressed() }
    ].filter(action => action.is)

    Popup {
        widest: 460
        onClosed: view.vm.OnExitButtonPressed()

        SpriteImage {
            anchors.horizontalCenter: parent.horizontalCenter
            width: 128
            height: 128
            by: "IntToProfilePicSpriteAdapter"
            value: view.vm.ProfilePicID
        }
        NameTitle {
            width: parent.width
            horizontalAlignment: Text.AlignHCenter
            font.pixelSize: Theme.huge
            text: view.vm.UserName
        }
        GameText {
            visible: view.vm.CouldNotFindPlayer
            width: parent.width
            horizontalAlignment: Text.AlignHCenter
            text: view.vm.HasFailed ? Texts.of("CouldNotLoad") : "There is nothing to tell about this player."
        }
        SlabButton {
            visible: view.vm.HasFailed
            anchors.horizontalCenter: parent.horizontalCenter
            tint: Theme.map
            text: Texts.of("Retry")
            onClicked: view.vm.OnRetryButtonPressed()
        }
        Row {
            width: parent.width
            spacing: Theme.gap

            Figure { icon: "crown"; tint: Theme.gold; value: Adapters.IntToNumberString(view.vm.TotalCrowns); text: "Crowns" }
            Figure { icon: "crossed-swords"; tint: Theme.battle; value: Adapters.IntToNumberString(view.vm.TotalBattles); text: Texts.of("ProfileStats.Stats.TotalBattles") }
            Figure { icon: "trophy"; tint: Theme.go; value: view.vm.FriendlyWinPercentage; text: Texts.of("ProfileStats.Stats.BattleWinPercentage") }
        }
        Flow {
            id: buttons

            visible: view.actions.length > 0
            width: parent.width
            spacing: Theme.gap

            Repeater {
                model: view.actions

                SlabButton {
                    required property var modelData
                    required property int index
                    readonly property bool isAlone: index % 2 === 0 && index === view.actions.length - 1

                    width: isAlone ? buttons.width : (buttons.width - Theme.gap) / 2
                    wide: true
                    icon: modelData.icon
                    tint: modelData.tint
                    text: modelData.text
                    onClicked: modelData.press()
                }
            }
        }
    }
}
