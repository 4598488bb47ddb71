import QtQuick
import Game.Engine

// Presents a card that the player has found. A tap goes on.
Item {
    id: root

    required property var vm // a NewCardsViewModel
    readonly property int shownCard: vm.BlockUI ? vm.NewTroop : 0

    onShownCardChanged: {
        arrival.done = false;
        if (shownCard) arrival.restart();
    }

    anchors.fill: parent
    visible: vm.BlockUI

    function goOn() {
        if (arrival.done) vm.OnCardAnimationFinished();
    }
    Scrim { onClicked: root.goOn() }
    AndroidBackButtonHandler {
        removeOnInvoke: false
        onBackButtonFire: root.goOn()
    }
    Rays {
        width: card.width * 2.4
        height: width
        anchors.centerIn: card
        tint: root.vm.IsSpell ? Theme.magic : Theme.gold
    }
    Panel {
        id: card

        anchors.centerIn: parent
        width: Math.min(300, root.width - 2 * Theme.margin)
        height: column.height + 2 * padding

        Column {
            id: column

            width: parent.width
            spacing: Theme.gap

            Title {
                width: parent.width
                horizontalAlignment: Text.AlignHCenter
                wrapMode: Text.WordWrap
                color: Theme.magic
                text: root.vm.NewTroopTitleText
            }
            SpriteImage {
                anchors.horizontalCenter: parent.horizontalCenter
                width: 170
                height: 170
                by: root.vm.IsSpell ? "ItemToResourceSprite" : "TroopTypeEnumToPortraitSprite"
                value: root.vm.NewTroop
            }
            Title {
                width: parent.width
                horizontalAlignment: Text.AlignHCenter
                font.pixelSize: Theme.huge
                text: root.vm.NewTroopName
            }
            GameText {
                width: parent.width
                horizontalAlignment: Text.AlignHCenter
                text: root.vm.NewTroopDescriptionText
            }
            GameText {
                width: parent.width
                horizontalAlignment: Text.AlignHCenter
                opacity: 0.6
                font.pixelSize: Theme.small
                text: "Tap to go on"
            }
        }
    }
    SequentialAnimation {
        id: arrival

        property bool done: false

        NumberAnimation { target: card; property: "scale"; from: 0.2; to: 1; duration: Theme.slow; easing.type: Easing.OutBack }
        PauseAnimation { duration: Theme.slow }
        ScriptAction {
            script: {
                arrival.done = true;
                root.vm.MakeRecruitAvailable();
            }
        }
    }
    Confetti { visible: root.visible }
}
