import QtQuick

// Two empires side by side, and how much each has destroyed.
Item {
    id: root

    required property var player
    required property var opponent
    readonly property real sum: player.TotalDestructionPercent + opponent.TotalDestructionPercent

    component Side: Item {
        id: side

        required property var vm
        required property color tint

        width: (root.width - 60) / 2
        height: root.height

        Rectangle {
            anchors.fill: parent
            radius: 16
            color: Theme.pale(side.tint)
            border.color: side.vm.IsLeading ? Theme.gold : Theme.ink
            border.width: side.vm.IsLeading ? 5 : 3
        }
        SpriteImage {
            id: flag

            anchors.horizontalCenter: parent.horizontalCenter
            y: 8
            width: 56
            height: 56
            by: "IntToEmpireSpritePicAdapter"
            value: side.vm.EmpireFlagId
        }
        Medal {
            visible: side.vm.IsLeading
            anchors.left: flag.right
            anchors.leftMargin: -10
            y: 4
            width: 30
            height: 30
            border.width: 2
            icon: "crown"
            tint: Theme.gold
        }
        NameTitle {
            x: 8
            y: 64
            width: parent.width - 16
            height: 22
            horizontalAlignment: Text.AlignHCenter
            verticalAlignment: Text.AlignVCenter
            font.pixelSize: Theme.normal
            text: side.vm.EmpireName || "Nobody yet"
        }
        Title {
            x: 8
            y: 84
            width: parent.width - 16
            horizontalAlignment: Text.AlignHCenter
            font.pixelSize: 26
            fontSizeMode: Text.HorizontalFit
            text: Adapters.FloatToExactPercentageString(side.vm.TotalDestructionPercent / 5)
        }
        Touch {
            anchors.fill: parent
            onTapped: side.vm.OnInfoButtonPressed()
        }
    }

    implicitWidth: 400
    implicitHeight: 120

    Side { vm: root.player; tint: Theme.map }
    Side { vm: root.opponent; tint: Theme.battle; anchors.right: parent.right }
    Medal {
        anchors.centerIn: parent
        width: 52
        height: 52
        icon: "crossed-swords"
        tint: Theme.ink
    }
}
