import QtQuick

// Items of one kind that the player owns, each with what is to be given away.
Column {
    id: root

    property string title
    property alias entries: cards.model
    readonly property bool isEmpty: flow.height === 0

    width: parent.width
    spacing: 6

    Title {
        visible: !root.isEmpty
        text: root.title
    }
    Flow {
        id: flow

        readonly property int columns: width < 380 ? 3 : 4

        width: parent.width
        spacing: 8

        Repeater {
            id: cards

            delegate: Rectangle {
                id: card

                required property var row

                visible: row.InventoryCount > 0
                width: (flow.width - (flow.columns - 1) * flow.spacing) / flow.columns
                height: 164
                radius: 16
                color: row.SelectedCount > 0 ? Theme.pale(Theme.gold) : "white"
                border.color: row.SelectedCount > 0 ? Theme.gold : Theme.paperShade
                border.width: 2

                SpriteImage {
                    anchors.horizontalCenter: parent.horizontalCenter
                    y: 6
                    width: 50
                    height: 50
                    by: "ItemToResourceSprite"
                    value: card.row.ItemType
                }
                GameText {
                    x: 3
                    y: 55
                    width: parent.width - 2 * x
                    height: 36
                    horizontalAlignment: Text.AlignHCenter
                    verticalAlignment: Text.AlignVCenter
                    font.pixelSize: 13
                    lineHeight: 0.75
                    maximumLineCount: 2
                    text: Texts.of("ItemTypeEnum." + card.row.ItemType)
                }
                Title {
                    anchors.horizontalCenter: parent.horizontalCenter
                    y: 92
                    font.pixelSize: Theme.normal
                    text: card.row.SelectedCount + " / " + card.row.InventoryCount
                }
                Row {
                    anchors.horizontalCenter: parent.horizontalCenter
                    y: 115
                    spacing: 4

                    Repeater {
                        model: ["minus", "plus"]
                        delegate: Rectangle {
                            id: step

                            required property string modelData
                            readonly property bool isPlus: modelData === "plus"
                            readonly property bool isUsable: isPlus ? card.row.SelectedCount < card.row.InventoryCount : card.row.SelectedCount > 0

                            width: (card.width - 16) / 2
                            height: 42
                            radius: 12
                            color: !isUsable ? Theme.paperShade : isPlus ? Theme.go : Theme.battle

                            Icon { anchors.centerIn: parent; width: 22; height: 22; name: step.modelData }
                            Touch {
                                anchors.fill: parent
                                holdSteps: Theme.repeating
                                onTapped: step.isPlus ? card.row.OnAddButtonClicked() : card.row.OnMinusButtonClicked()
                            }
                        }
                    }
                }
            }
        }
    }
}
