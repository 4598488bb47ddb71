import QtQuick

// What the attacker has left to place.
ListView {
    id: root

    required property var vm // a DeployBarViewModel
    property bool canSelect: true

    // Narrower when there are many kinds, so that all can be seen.
    readonly property int kinds: count + vm.PreparedSpells.count
    readonly property real side: Math.max(46, Math.min(62, (width + spacing) / Math.max(1, kinds) - spacing))

    implicitHeight: side + 16
    orientation: ListView.Horizontal
    spacing: 6
    clip: true
    leftMargin: Math.max(0, (width - contentWidth) / 2)
    visible: kinds > 0
    model: vm.PreparedTroops

    component Prepared: Item {
        id: card

        property alias by: picture.by
        property alias value: picture.value
        property int count: 1
        property real ready: 1
        property bool active: true
        property bool selected: false
        property color tint: Theme.map

        signal chosen

        width: root.side
        height: root.side + 12

        Rectangle {
            y: card.selected ? 0 : 4
            width: parent.width
            height: root.side + 8
            radius: 12
            color: card.active ? card.tint : Theme.idle
            border.color: card.selected ? Theme.gold : Theme.paper
            border.width: 3
            Behavior on y { NumberAnimation { duration: Theme.quick } }

            SpriteImage {
                id: picture

                anchors.fill: parent
                anchors.margins: 6
                gray: !card.active
            }
            Rectangle { // what the spell still waits for
                x: 3
                width: parent.width - 6
                y: 3
                height: (parent.height - 6) * (1 - card.ready)
                radius: 9
                color: Theme.bar
            }
        }
        Title {
            anchors.right: parent.right
            anchors.rightMargin: 6
            anchors.bottom: parent.bottom
            anchors.bottomMargin: 2
            outlined: true
            font.pixelSize: 18
            text: card.count
        }
        Touch {
            anchors.fill: parent
            enabled: root.canSelect
            onTapped: card.chosen()
        }
    }

    delegate: Prepared {
        required property var row

        by: "TroopTypeEnumToPortraitSprite"
        value: row.TroopType
        count: row.Count
        active: row.IsActive
        selected: row.IsSelected
        onChosen: row.SelectTroopType()
    }
    footer: Row {
        spacing: 6
        leftPadding: root.count > 0 ? 6 : 0

        Repeater {
            model: root.vm.PreparedSpells

            Prepared {
                required property var row

                by: "ItemToResourceSprite"
                value: row.SpellItemType
                count: row.Count
                active: row.IsActive
                selected: row.IsSelected
                ready: row.CooldownPercentage
                tint: Theme.magic
                onChosen: row.OnSelectedPressed()
            }
        }
    }
}
