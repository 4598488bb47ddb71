import QtQuick

// A kind of gift: a tap takes one more of it.
Item {
    id: root

    required property var row

    RewardCard {
        id: card

        y: Theme.gap
        width: parent.width - Theme.gap
        chosen: root.row.Count > 0
        by: "ItemToResourceSprite"
        value: root.row.ItemType
        text: Texts.of("ItemTypeEnum." + root.row.ItemType)
        amount: root.row.Count > 0 ? "×" + root.row.Count : ""
        onClicked: root.row.OnVaultItemPressed()
    }
    SlabButton {
        visible: root.row.Count > 0 && !root.row.IsRecap
        anchors.horizontalCenter: card.left
        anchors.horizontalCenterOffset: 20 // within the list, which cuts off what stands out
        anchors.verticalCenter: card.top
        anchors.verticalCenterOffset: 14
        width: 40
        height: 38
        wide: true
        icon: "minus"
        tint: Theme.map
        onClicked: root.row.OnMinusButtonPressed()
    }
}
