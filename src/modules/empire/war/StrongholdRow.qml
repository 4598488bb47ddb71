import QtQuick

// The five strongholds that an empire destroys, one after the other.
Row {
    id: root

    required property var vm // a StrongholdWarDetailsEmpireEntryViewModel
    property color tint: Theme.map

    spacing: 6

    Repeater {
        model: Math.max(root.vm.Bases.length, 1)
        delegate: Item {
            id: stronghold

            required property int index
            readonly property var base: root.vm.Bases[index] || { Tier: 0, GhLevel: 1, TotalDestructionPercentage: 0, IsNext: false }
            readonly property bool isDestroyed: base.TotalDestructionPercentage >= 1

            width: (root.width - 4 * root.spacing) / 5
            height: 112
            visible: base.Tier > 0

            Rectangle {
                anchors.fill: parent
                radius: 12
                color: stronghold.base.IsNext ? Theme.pale(root.tint) : "white"
                border.color: stronghold.base.IsNext ? root.tint : Theme.paperShade
                border.width: stronghold.base.IsNext ? 4 : 2
            }
            SpriteImage {
                anchors.horizontalCenter: parent.horizontalCenter
                y: 8
                width: Math.min(64, parent.width - 6)
                height: width
                by: "KeyValueToParcelBuildingSprite"
                value: ["CenterTower", stronghold.base.GhLevel]
                gray: stronghold.isDestroyed
                opacity: stronghold.isDestroyed ? 0.6 : 1
            }
            Medal {
                visible: stronghold.isDestroyed
                anchors.horizontalCenter: parent.horizontalCenter
                y: 22
                width: 36
                height: 36
                border.width: 2
                icon: "flame"
                tint: Theme.battle
            }
            ProgressBar {
                x: 7
                y: 76
                width: parent.width - 14
                height: 9
                value: stronghold.base.TotalDestructionPercentage
                fill: Theme.battle
            }
            GameText {
                anchors.horizontalCenter: parent.horizontalCenter
                y: 88
                font.pixelSize: 13
                strong: true
                text: Adapters.FloatToExactPercentageString(stronghold.base.TotalDestructionPercentage)
            }
            Touch {
                anchors.fill: parent
                onTapped: root.vm.OnBaseClicked(stronghold.base.Tier)
            }
        }
    }
}
