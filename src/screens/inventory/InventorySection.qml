import QtQuick

// Cards of one kind.
Column {
    id: root

    property string title
    property string note // what these are good for
    property string by: "ItemToResourceSprite"
    property alias entries: cards.model
    property alias card: cards.delegate

    visible: cards.count > 0
    width: parent.width
    spacing: 8

    Column {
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
        Repeater {
            id: cards

            delegate: InventoryCard {
                usable: row.IsInteractable
                by: root.by
                value: row.ItemType
                text: Texts.of("ItemTypeEnum." + row.ItemType)
                count: row.Count
                alert: row.InventoryEntryAlertIcon
                onTapped: row.IsInteractable ? row.OnEntryPressed() : row.OnLockedItemPressed()
            }
        }
    }
}
