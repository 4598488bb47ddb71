import QtQuick
import Game.Engine

// Presents a card that the player has found. A tap lets it fly to its place, and goes on.
Item {
    id: root

    required property var vm // a NewCardsViewModel
    property var placeOf: () => null // the item of the screen that stands for a card, if there is one
    property bool waits: false // for the page that it covers
    readonly property int shownCard: vm.BlockUI && !waits ? vm.NewTroop : 0

    function _leave() {
        const place = placeOf(shownCard);
        if (!place) return vm.OnCardAnimationFinished();
        const middle = place.mapToItem(root, place.width / 2, place.height / 2);
        flight.x = middle.x - width / 2;
        flight.y = middle.y - height / 2;
        flight.scale = place.width / card.width;
        flight.start();
    }

    onShownCardChanged: {
        flight.stop();
        card.anchors.horizontalCenterOffset = card.anchors.verticalCenterOffset = 0;
        arrival.done = false;
        if (!shownCard) return;
        arrival.restart();
        vm.PlayNewTroopSound();
    }

    anchors.fill: parent
    visible: shownCard > 0

    function goOn() {
        if (arrival.done && !flight.running) root._leave();
    }
    Scrim { onClicked: root.goOn() }
    AndroidBackButtonHandler {
        removeOnInvoke: false
        onBackButtonFire: root.goOn()
    }
    Rays {
        visible: !flight.running
        width: card.width * 2.4
        height: width
        anchors.centerIn: card
        scale: card.scale // at once they would dazzle on the bright page
        tint: root.vm.IsSpell ? Theme.magic : Theme.gold
    }
    Panel {
        id: card

        anchors.centerIn: parent
        width: Math.min(300, root.width - 2 * Theme.margin)
        height: column.height + 2 * padding
        onClicked: root.goOn()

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
    ParallelAnimation {
        id: flight

        property real x
        property real y
        property real scale

        onFinished: root.vm.OnCardAnimationFinished()

        NumberAnimation { target: card; property: "anchors.horizontalCenterOffset"; to: flight.x; duration: 2 * Theme.slow; easing.type: Easing.InOutQuad }
        NumberAnimation { target: card; property: "anchors.verticalCenterOffset"; to: flight.y; duration: 2 * Theme.slow; easing.type: Easing.InOutQuad }
        NumberAnimation { target: card; property: "scale"; to: flight.scale; duration: 2 * Theme.slow; easing.type: Easing.InOutQuad }
    }
    Confetti { visible: root.visible }
}
