import QtQuick

// What a level of the great hall brings. What is new or more comes first and large, all that can be upgraded is small,
// each with the level that it can reach.
Column {
    id: root

    property var news: [] // troops and buildings: { by, value, and what names them: item or building }
    property var more: [] // the same, and how many: more
    property var upgrades: [] // the same, and the level
    property int columns: 3

    spacing: Theme.margin
    topPadding: 8

    CardFlow {
        id: cards

        x: 6 // for what sticks out of their corners
        width: parent.width - 2 * x

        columns: root.columns
        widest: 170

        Repeater {
            model: root.news.concat(root.more)
            delegate: RewardCard {
                required property var modelData

                width: cards.side
                height: 124
                by: modelData.by
                value: modelData.value
                ribbon: modelData.more ? "" : "New!"
                more: modelData.more || ""
                text: modelData.building ? Theme.named(name.result) : Texts.of("ItemTypeEnum." + modelData.item)

                Adapted { id: name; by: "ParcelBuildingTypeEnumToNameStringAdapter"; value: modelData.building }
            }
        }
    }
    Rectangle {
        visible: root.upgrades.length > 0
        width: parent.width
        height: row.height + 12
        radius: 14
        color: "#faecc8"

        Flow {
            id: row

            x: 8
            y: 6
            width: parent.width - 16
            spacing: 4

            Medal {
                width: 32
                height: 32
                border.width: 0
                icon: "upgrade"
                tint: Theme.go
            }
            Repeater {
                model: root.upgrades
                delegate: SpriteImage {
                    required property var modelData

                    width: 40
                    height: 40
                    by: modelData.by
                    value: modelData.value

                    Rectangle {
                        anchors.right: parent.right
                        anchors.bottom: parent.bottom
                        width: Math.max(height, level.width + 6)
                        height: 16
                        radius: 8
                        color: Theme.ink

                        Title {
                            id: level

                            anchors.centerIn: parent
                            color: "white"
                            font.pixelSize: 12
                            text: parent.parent.modelData.level
                        }
                    }
                }
            }
        }
    }
}
