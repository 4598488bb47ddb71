import QtQuick

// What the attacker has left to place, from one edge of the screen to the other.
Flickable {
    id: root

    required property var vm // a DeployBarViewModel
    property bool canSelect: true // who only watches does not need to see what is used up

    // All cards fit in, as long as a finger can tell them apart. Otherwise one half of a card says that there are more.
    readonly property int cards: vm.PreparedTroops.count + vm.PreparedSpells.count + (vm.SummoningTreeButtonActive ? 1 : 0)
    readonly property real span: width - 2 * Theme.margin + gap
    readonly property real room: span / Math.max(1, cards)
    readonly property real side: Math.min(canSelect ? 62 : 50, (room < Theme.touch ? (span + Theme.margin) / (Math.floor(span / 50) + 0.5) : room) - gap)
    readonly property int gap: 6

    implicitHeight: side + 16
    contentWidth: row.width - gap
    interactive: contentWidth > width - 2 * Theme.margin // the ground beside few cards takes taps
    leftMargin: Math.max(Theme.margin, (width - contentWidth) / 2)
    rightMargin: Theme.margin
    clip: true
    onVisibleChanged: if (visible) contentX = -leftMargin // the next battle begins with the first troop

    component Prepared: Item {
        id: card

        property alias by: picture.by
        property alias value: picture.value
        property int count: -1 // none is shown
        property real ready: 1
        property bool active: true
        property bool selected: false
        property color tint: Theme.map

        signal chosen

        readonly property bool isUsedUp: root.canSelect && !active
        property real presence: root.canSelect || active ? 1 : 0

        width: presence * (root.side + root.gap)
        height: root.side + 12
        opacity: presence
        Behavior on presence { NumberAnimation { duration: Theme.slow } }

        Rectangle {
            y: card.selected ? 0 : 4
            width: root.side
            height: root.side + 8
            radius: 12
            color: card.isUsedUp ? Theme.idle : card.selected ? Theme.gold : card.tint
            border.color: Theme.paper
            border.width: 3
            Behavior on y { NumberAnimation { duration: Theme.quick } }

            SpriteImage {
                id: picture

                anchors.fill: parent
                anchors.margins: 6
                gray: card.isUsedUp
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
            x: root.side - width - 6
            anchors.bottom: parent.bottom
            anchors.bottomMargin: 2
            outlined: true
            font.pixelSize: 18
            visible: card.count >= 0
            text: card.count
        }
        Touch {
            anchors.fill: parent
            enabled: root.canSelect
            onTapped: card.chosen()
        }
    }

    Row {
        id: row

        Repeater {
            model: root.vm.PreparedTroops

            Prepared {
                required property var row

                by: "TroopTypeEnumToPortraitSprite"
                value: row.TroopType
                count: row.Count
                active: row.IsActive
                selected: row.IsSelected
                onChosen: row.SelectTroopType()
            }
        }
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
        Prepared {
            visible: root.vm.SummoningTreeButtonActive
            by: "SpriteAddressToSprite"
            value: "ImperialCity.SummoningTree"
            active: root.vm.PreparedSummoningTree.IsActive
            selected: root.vm.PreparedSummoningTree.IsSelected
            tint: Theme.go
            onChosen: root.vm.PreparedSummoningTree.SelectSummoningTree()
        }
    }
}
