import QtQuick

// Troops by kind, with how many there are of each. A tap takes one.
Flow {
    id: root

    property var troops // of each its kind and how many
    property bool touchable: true

    signal chosen(int troop)

    spacing: 8

    Repeater {
        model: root.troops
        delegate: Rectangle {
            id: tile

            required property var modelData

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
                value: tile.modelData[0]
            }
            CountTag {
                anchors.right: parent.right
                anchors.bottom: parent.bottom
                anchors.margins: -4
                height: 24
                count: tile.modelData[1]
            }
            Touch {
                id: touch

                anchors.fill: parent
                enabled: root.touchable
                onTapped: root.chosen(tile.modelData[0])
            }
        }
    }
}
