import QtQuick

// A package for real money, with a look at what is in it.
ShopBanner {
    id: root

    required property var vm
    readonly property int skin: vm.Skin
    readonly property bool isOver: end.running && end.isOver

    by: skin >= 0 ? "BuildingSkinEnumToSkinImageAdapter" : "PurchaseIdEnumToSpriteAdapter"
    value: skin >= 0 ? skin : vm.PurchaseId
    title: vm.Title
    price: vm.CostText || "..."
    usable: vm.CostText !== "" && !isOver
    badge: vm.ValueBadge > 0 ? Texts.of("Shop.Value", [vm.ValueBadge], "Value {0}") : ""
    note: !vm.HasEnd ? "" : isOver ? Texts.of("Shop.Over", [], "It is over") : Texts.of("Shop.EndsIn", [end.text], "Ends in {0}")
    hasInfo: true
    onInfoClicked: vm.OnInfoButtonClicked()
    onClicked: vm.OnPurchaseButtonClicked()
    onPriceClicked: vm.OnPurchaseButtonClicked()

    Countdown { id: end; vm: root.vm; running: root.vm.HasEnd }
    Repeater {
        model: root.vm.Contents

        Item {
            id: one

            required property var row
            required property int index

            readonly property int most: Math.floor((root.width - root.pictureSide - 24) / 54)
            readonly property int more: index === most - 1 ? root.vm.Contents.count - most : 0

            visible: index < most
            width: 48
            height: 50

            Title {
                visible: one.more > 0
                anchors.centerIn: parent
                font.pixelSize: 20
                text: "+" + (one.more + 1)
            }
            SpriteImage {
                visible: one.more <= 0
                width: 42
                height: 42
                by: one.row.Skin >= 0 ? "BuildingSkinEnumToSkinImageAdapter" : "ItemToResourceSprite"
                value: one.row.Skin >= 0 ? one.row.Skin : one.row.ItemType
            }
            GameText {
                visible: one.row.Count > 0 && one.more <= 0
                anchors.horizontalCenter: parent.horizontalCenter
                y: 32
                strong: true
                font.pixelSize: 14
                text: Adapters.IntToCondensedNumberString(one.row.Count)
                style: Text.Outline
                styleColor: "white"
            }
        }
    }
}
