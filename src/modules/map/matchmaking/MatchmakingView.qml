import QtQuick
import Game.Engine

// The globe turns behind it. What the player can do slides away while the scouts look for somebody.
View {
    id: view

    property bool searching: false
    readonly property real below: searching ? 340 : 0

    component Heaven: Rectangle { // no star shines among letters
        width: view.width
        color: "#3d3170"
    }

    AndroidBackButtonHandler {
        removeOnInvoke: false
        onBackButtonFire: view.vm.OnExitButtonClicked()
    }
    Connections {
        target: view.vm
        function onTriggerMatchmakingAnimationTrigger() {
            view.searching = true;
            shortest.restart();
        }
        function onTriggerFoundPlayerAnimationTrigger() { found.restart(); }
        function onTriggerStartOutroAnimationTrigger() { outro.restart(); }
        function onTriggerReturnToIntroAnimationTrigger() { view.atRest(); }
    }
    function atRest() {
        searching = false;
        shortest.stop();
        outro.stop();
        clouds.leave();
    }
    onIsShownChanged: atRest()

    // However quickly somebody is found, the globe turns for a while.
    Timer { id: shortest; interval: 1800; onTriggered: view.vm.OnMatchmakingAnimationEnded() }
    // The player reads the card while the camera flies to the place.
    SequentialAnimation {
        id: outro

        PauseAnimation { duration: 1000 }
        ScriptAction { script: clouds.gather() }
    }
    Cover {}
    SafeZone {
        id: area

        Heaven { visible: view.vm.IsGlobeShown && words.opacity > 0; y: words.y; height: Math.min(words.height, view.height * 0.24 - y) } // above the globe
        Heaven { visible: view.vm.IsGlobeShown && scouting.visible; y: scouting.y; height: scouting.height }
        KeepClear { visible: !view.searching; y: words.y; width: parent.width; height: words.height }
        Column {
            id: words

            y: 68
            width: parent.width
            spacing: 2
            opacity: view.searching || Notices.has("speaker") ? 0 : 1

            Behavior on opacity { NumberAnimation { duration: Theme.calm } }

            Title {
                anchors.horizontalCenter: parent.horizontalCenter
                outlined: true
                font.pixelSize: 32
                text: Texts.of("MatchmakingMenu.Title")
            }
            GameText {
                width: parent.width - 2 * Theme.margin
                x: Theme.margin
                horizontalAlignment: Text.AlignHCenter
                color: "white"
                text: Texts.of("MatchmakingMenu.Text")
            }
        }
        Title {
            id: scouting

            anchors.horizontalCenter: parent.horizontalCenter
            y: parent.height * 0.72
            outlined: true
            font.pixelSize: Theme.huge
            visible: view.searching && !card.visible
            text: Texts.of("MatchmakingMenu.Searching")

            SequentialAnimation on opacity {
                running: scouting.visible
                loops: Animation.Infinite
                NumberAnimation { from: 1; to: 0.45; duration: 600; easing.type: Easing.InOutSine }
                NumberAnimation { from: 0.45; to: 1; duration: 600; easing.type: Easing.InOutSine }
            }
        }
        LeaveSearchButton {
            visible: scouting.visible && !view.vm.IsInTutorial
            onClicked: view.vm.OnExitButtonClicked()
        }
        OpponentCard {
            id: card

            vm: view.vm.MatchmakingOpponentSubviewModel
            width: Math.min(400, parent.width - 4 * Theme.margin)
            anchors.horizontalCenter: parent.horizontalCenter
            y: parent.height * 0.68

            SequentialAnimation {
                id: found

                NumberAnimation { target: scouting; property: "scale"; to: 1.15; duration: Theme.quick }
                NumberAnimation { target: scouting; property: "scale"; to: 1; duration: Theme.calm }
            }
        }
        Column {
            id: choices

            width: Math.min(parent.width - 2 * Theme.margin, 460)
            anchors.horizontalCenter: parent.horizontalCenter
            y: parent.height - height - Theme.margin + view.below
            spacing: Theme.gap + 4

            Behavior on y { NumberAnimation { duration: Theme.slow; easing.type: Easing.InOutCubic } }

            Item {
                width: parent.width
                height: frame.height
                enabled: !view.vm.IsInTutorial
                // On a small phone only one of them leaves room to the globe.
                opacity: Notices.has("speaker") && area.height < 720 ? 0 : 1

                Behavior on opacity { NumberAnimation { duration: Theme.calm } }

                ArmyFrameSubView {
                    id: frame

                    width: parent.width
                    vm: view.vm.ArmyFrameSubViewModel
                }
                AlertIconView {
                    vm: view.vm.BarracksButtonAlertIcon
                    of: frame.button
                    x: parent.width - 30
                    y: -8
                }
            }
            Row {
                anchors.horizontalCenter: parent.horizontalCenter
                spacing: Theme.gap

                SlabButton {
                    visible: !view.vm.IsInTutorial
                    icon: "treasure-map"
                    tint: Theme.map
                    text: Texts.of("WorldButton")
                    onClicked: view.vm.OnExitButtonClicked()
                }
                SlabButton {
                    width: Math.min(250, choices.width - 84 - Theme.gap)
                    height: 90
                    wide: true
                    icon: "spyglass"
                    tint: view.vm.CanAfford ? Theme.battle : Theme.idle
                    text: Texts.of("MatchmakingMenu.Buttons.ScoutEnemy")
                    usable: view.vm.CanClickScoutButton
                    price: PriceTag { text: view.vm.GoldCost; affordable: view.vm.CanAfford }
                    onClicked: view.vm.OnScoutButtonClicked()

                    AlertIconView {
                        vm: view.vm.ScoutButtonAlertIcon
                        x: parent.width - 14
                        y: -8
                    }
                }
            }
        }
    }
    CloudBanks {
        id: clouds

        anchors.fill: parent
        onGathered: view.vm.OnFadeOutCompleted()
    }
}
