import QtQuick
import Game.Engine

View {
    id: view

    property bool hasTurned: false

    function sound(name) {
        if (isShown) Sounds.play("SoundsEffects.NewCharacterCard_" + name);
    }

    enter: SequentialAnimation {
        ScriptAction {
            script: {
                view.hasTurned = false;
                card.glow = 0;
                flash.opacity = 0;
                view.sound("Entrance");
            }
        }
        ParallelAnimation {
            NumberAnimation { target: view; property: "opacity"; from: 0; to: 1; duration: Theme.calm }
            NumberAnimation { target: card; property: "scale"; from: 0.1; to: 1; duration: 700; easing.type: Easing.OutBack }
            NumberAnimation { target: card; property: "turn"; from: 0; to: 1080; duration: 900; easing.type: Easing.OutCubic }
        }
        ScriptAction { script: view.sound("BuildUp") }
        ParallelAnimation {
            NumberAnimation { target: card; property: "glow"; to: 1; duration: 1000; easing.type: Easing.InQuad }
            NumberAnimation { target: card; property: "scale"; to: 0.9; duration: 1000; easing.type: Easing.InOutQuad }
            SequentialAnimation {
                loops: 10
                NumberAnimation { target: card; property: "rotation"; to: 3; duration: 50 }
                NumberAnimation { target: card; property: "rotation"; to: -3; duration: 50 }
            }
        }
        ScriptAction {
            script: {
                card.rotation = 0;
                view.hasTurned = true;
                view.sound("Reveal");
            }
        }
        ParallelAnimation {
            NumberAnimation { target: flash; property: "opacity"; from: 0.9; to: 0; duration: 500 }
            NumberAnimation { target: card; property: "turn"; to: 1260; duration: 450; easing.type: Easing.OutBack }
            NumberAnimation { target: card; property: "scale"; to: 1.12; duration: 450; easing.type: Easing.OutBack }
        }
        ScriptAction { script: view.vm.SetCanClick() }
    }
    exit: SequentialAnimation {
        NumberAnimation { target: view; property: "opacity"; to: 0; duration: Theme.calm }
        ScriptAction { script: view.hasTurned = false } // what fades with it would tell of the next one
    }

    AndroidBackButtonHandler {
        visible: view.isShown
        removeOnInvoke: false
        onBackButtonFire: view.vm.OnClicked()
    }
    Rectangle {
        anchors.fill: parent
        color: "#f21c1236"
    }
    Touch {
        anchors.fill: parent
        sound: ""
        onTapped: view.vm.OnClicked()
    }
    CardPlace {
        id: place

        KeepClear { anchors.fill: parent }
        Rays {
            anchors.centerIn: parent
            width: parent.width * 3.4
            height: width
            opacity: view.hasTurned ? 1 : 0.25
            tint: card.tint
            Behavior on opacity { NumberAnimation { duration: Theme.slow } }
        }
        TurningCard {
            id: card

            anchors.fill: parent
            blank: !view.hasTurned // who it is, the last turn tells
            troop: view.vm.CardType
            rarity: view.vm.Rarity
            title: view.vm.CardTypeText
        }
    }
    Rectangle {
        id: flash

        anchors.fill: parent
        visible: opacity > 0
        opacity: 0
        color: "white"
    }
    Title {
        anchors.horizontalCenter: parent.horizontalCenter
        anchors.bottom: place.top
        anchors.bottomMargin: 0.2 * place.height
        width: parent.width - 2 * Theme.margin
        horizontalAlignment: Text.AlignHCenter
        outlined: true
        font.pixelSize: 40
        fontSizeMode: Text.HorizontalFit
        color: Theme.gold
        text: Texts.of("New_Unit_Unlocked", [], "New Unit Unlocked!")
        scale: view.hasTurned ? 1 : 0
        Behavior on scale { NumberAnimation { duration: Theme.slow; easing.type: Easing.OutBack } }

        KeepClear { anchors.fill: parent }
    }
    Column {
        anchors.horizontalCenter: parent.horizontalCenter
        anchors.top: place.bottom
        anchors.topMargin: 0.16 * place.height
        width: Math.min(420, parent.width - 4 * Theme.margin)
        spacing: 24
        opacity: view.hasTurned ? 1 : 0
        Behavior on opacity { NumberAnimation { duration: Theme.slow } }

        GameText {
            width: parent.width
            horizontalAlignment: Text.AlignHCenter
            color: "white"
            font.pixelSize: 19
            text: Texts.of("NewTroopDescription." + view.vm.CardType)
        }
        GameText {
            width: parent.width
            horizontalAlignment: Text.AlignHCenter
            color: "white"
            opacity: 0.7
            text: "Tap to go on"
        }
    }
    Confetti { visible: view.hasTurned && view.isShown }
}
