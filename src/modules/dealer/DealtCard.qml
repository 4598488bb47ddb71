import QtQuick

// A card on its way from the dealer's table. It whirls until it is its turn: then what is rare holds its breath.
Item {
    id: root

    required property var row // a DrawnCardViewModel
    property point from // where the table is, within this item
    readonly property bool isItsTurn: row.IsItsTurn

    onIsItsTurnChanged: turn.start()

    TurningCard {
        id: card

        property real flight: 0 // from the table to its place

        x: (1 - flight) * (root.from.x - width / 2)
        y: (1 - flight) * (root.from.y - height / 2)
        width: root.width
        height: root.height
        scale: 0.15 + 0.85 * flight
        blank: true
        troop: root.row.CardType
        rarity: root.row.Rarity

        NumberAnimation on flight { from: 0; to: 1; duration: 450; easing.type: Easing.OutCubic }
        NumberAnimation on turn { id: whirl; from: 0; to: 360; duration: 620; loops: Animation.Infinite }
    }
    Rays {
        id: rays

        readonly property bool shines: root.row.Rarity > 1

        anchors.centerIn: parent
        z: -1
        width: card.width * 2
        height: width
        tint: card.tint
        visible: opacity > 0
        opacity: 0
    }
    Rectangle {
        id: ring

        anchors.centerIn: parent
        width: card.width * 2.6
        height: width
        radius: width / 2
        color: "transparent"
        border.color: card.tint
        border.width: 10
        visible: opacity > 0
        opacity: 0
    }
    Medal {
        id: note

        readonly property bool isNew: root.row.IsNew

        anchors.horizontalCenter: parent.right
        anchors.verticalCenter: parent.top
        anchors.margins: 6
        width: Math.max(34, card.width * 0.27)
        height: width
        icon: isNew ? "star-medal" : "upgrade"
        tint: isNew ? Theme.battle : Theme.go
        visible: isNew || root.row.IsUpgradable
        scale: 0
    }
    SequentialAnimation {
        id: turn

        ScriptAction {
            script: {
                whirl.stop();
                card.flight = 1;
                card.turn = 0;
                if (root.row.Suspense > 1) Sounds.play("SoundsEffects.NewCharacterCard_BuildUp");
            }
        }
        ParallelAnimation {
            NumberAnimation { target: card; property: "glow"; to: rays.shines ? 1 : 0; duration: 1000 * root.row.Suspense }
            NumberAnimation { target: card; property: "scale"; to: rays.shines ? 1.16 : 1; duration: 1000 * root.row.Suspense; easing.type: Easing.InQuad }
            NumberAnimation { target: rays; property: "opacity"; to: rays.shines ? 1 : 0; duration: 1000 * root.row.Suspense; easing.type: Easing.InQuad }
            SequentialAnimation {
                loops: Math.round(10 * root.row.Suspense)
                NumberAnimation { target: card; property: "rotation"; to: 3; duration: 50 }
                NumberAnimation { target: card; property: "rotation"; to: -3; duration: 50 }
            }
        }
        ScriptAction {
            script: {
                card.rotation = 0;
                card.blank = false;
                Sounds.play(rays.shines ? "SoundsEffects.NewCharacterCard_Reveal" : "SoundsEffects.CardDrawSound");
            }
        }
        ParallelAnimation {
            NumberAnimation { target: card; property: "turn"; to: 180; duration: 400; easing.type: Easing.OutBack }
            NumberAnimation { target: card; property: "scale"; to: 1; duration: 400; easing.type: Easing.OutBack }
            NumberAnimation { target: ring; property: "scale"; from: 0.3; to: 1; duration: 500; easing.type: Easing.OutCubic }
            NumberAnimation { target: ring; property: "opacity"; from: rays.shines ? 1 : 0; to: 0; duration: 500 }
        }
        NumberAnimation { target: note; property: "scale"; to: 1; duration: Theme.calm; easing.type: Easing.OutBack }
    }
}
