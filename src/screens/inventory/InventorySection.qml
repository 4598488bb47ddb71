import QtQuick

// Cards of one kind. What the player has not found yet is a shadow of itself.
Column {
    id: root

    property string title
    property string note // what these are good for
    property alias entries: cards.model

    width: parent.width
    spacing: 8

    Column {
        visible: cards.count > 0
        width: parent.width
        spacing: -4

        Title { text: root.title }
        GameText {
            width: parent.width
            opacity: 0.75
            font.pixelSize: 14
            text: root.note
        }
    }
    CardGrid {
        id: grid

        Repeater {
            id: cards

            delegate: Rectangle {
                id: card

                required property var row

                width: grid.side
                height: 128
                radius: 14
                color: row.IsInteractable ? "white" : Theme.paperShade
                border.color: row.IsInteractable ? Theme.ink : Qt.darker(Theme.paperShade, 1.15)
                border.width: 2
                scale: touch.pressed ? 0.96 : 1
                Behavior on scale { NumberAnimation { duration: Theme.quick } }

                SpriteImage {
                    id: picture

                    anchors.horizontalCenter: parent.horizontalCenter
                    y: 8
                    width: 70
                    height: 70
                    gray: !card.row.IsInteractable
                    opacity: card.row.IsInteractable ? 1 : 0.35
                    by: card.row.InventoryCategory === 3 ? "TroopTypeEnumToPortraitSprite" : "ItemToResourceSprite"
                    value: card.row.ItemType
                }
                CountTag {
                    visible: card.row.Count > 0
                    anchors.right: picture.right
                    anchors.bottom: picture.bottom
                    height: 22
                    count: card.row.Count
                }
                GameText {
                    x: 5
                    y: 82
                    width: parent.width - 2 * x
                    height: parent.height - y - 6
                    horizontalAlignment: Text.AlignHCenter
                    verticalAlignment: Text.AlignVCenter
                    strong: card.row.IsInteractable
                    opacity: card.row.IsInteractable ? 1 : 0.6
                    font.pixelSize: 14
                    lineHeight: 0.8
                    fontSizeMode: Text.Fit
                    minimumPixelSize: 10
                    text: Texts.of("ItemTypeEnum." + card.row.ItemType)
                }
                AlertIconView {
                    vm: card.row.InventoryEntryAlertIcon
                    anchors.horizontalCenter: parent.right
                    anchors.horizontalCenterOffset: -10
                    y: -6
                }
                Touch {
                    id: touch

                    anchors.fill: parent
                    onTapped: card.row.IsInteractable ? card.row.OnEntryPressed() : card.row.OnLockedItemPressed()
                }
            }
        }
    }
}
