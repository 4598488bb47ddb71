import QtQuick

// Troops by kind, with how many there are of each. A tap takes one.
Flow {
    id: root

    property var troops // of each its kind and how many
    property bool touchable: true

    signal chosen(int troop)

    // A tile stays while its number changes, so that quick taps count.
    readonly property string _kinds: troops.map(troop => troop[0]).join()

    spacing: 8

    Repeater {
        model: root._kinds ? root._kinds.split(",") : []
        delegate: Rectangle {
            id: tile

            required property string modelData
            required property int index
            readonly property int kind: Number(modelData)

            width: 68
            height: 72
            radius: 12
            color: "white"
            border.color: Theme.ink
            border.width: 2
            scale: touch.pressed ? 0.94 : 1

            SpriteImage {
                anchors.centerIn: parent
                width: 58
                height: 58
                by: "TroopTypeEnumToPortraitSprite"
                value: tile.kind
            }
            CountTag {
                anchors.right: parent.right
                anchors.bottom: parent.bottom
                anchors.margins: -4
                height: 24
                count: root.troops[tile.index]?.[1] ?? 0
            }
            Touch {
                id: touch

                anchors.fill: parent
                enabled: root.touchable
                onTapped: root.chosen(tile.kind)
            }
        }
    }
}
