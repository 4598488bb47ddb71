import QtQuick

// What an attack has destroyed: first the attacker's own part is counted up, then that of the whole empire.
Popup {
    id: root

    required property var vm // a StrongholdWarAttackResultsPopupViewModel
    property real own: 0
    property real team: 0

    visible: vm.IsActive
    icon: "bright-explosion"
    tint: Theme.battle
    title: vm.IsReplayShown || vm.IndividualDestructionPercentage === 0 ? "That was the battle" : "Well fought!"
    onClosed: vm.OnCloseButtonPressed()

    SequentialAnimation {
        running: root.vm.IsActive
        PropertyAction { targets: [root]; properties: "own,team"; value: 0 }
        PropertyAction { targets: [now, bar]; property: "opacity"; value: 0 } // nothing is counted there yet
        NumberAnimation { target: root; property: "own"; to: root.vm.IndividualDestructionPercentage; duration: 3000; easing.type: Easing.OutCubic }
        NumberAnimation { targets: [now, bar]; property: "opacity"; to: 1; duration: Theme.quick }
        NumberAnimation { target: root; property: "team"; to: root.vm.TotalTeamDestructionPercentage; duration: 3000; easing.type: Easing.OutCubic }
    }
    CalmTitle {
        width: parent.width
        horizontalAlignment: Text.AlignHCenter
        fontSizeMode: Text.HorizontalFit
        font.pixelSize: 32
        color: Theme.battle
        label: Adapters.FloatToExactPercentageString(root.own) + " " + Texts.of("Destruction", [], "DESTRUCTION")
    }
    GameText {
        id: now

        width: parent.width
        horizontalAlignment: Text.AlignHCenter
        text: "The stronghold now: " + Adapters.FloatToExactPercentageString(root.team) + " destroyed"
    }
    ProgressBar {
        id: bar

        width: parent.width
        value: root.team
        fill: Theme.battle
    }
    GameText { visible: root.vm.LostTroops.length > 0; strong: true; text: "They did not return" }
    TroopTiles {
        visible: root.vm.LostTroops.length > 0
        width: parent.width
        troops: root.vm.LostTroops
        touchable: false
    }
    SlabButton {
        anchors.horizontalCenter: parent.horizontalCenter
        text: "OK"
        onClicked: root.vm.OnCloseButtonPressed()
    }
}
