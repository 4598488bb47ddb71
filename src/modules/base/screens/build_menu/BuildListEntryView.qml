import QtQuick

// The button builds, the rest of the row tells more about the building.
ListRow {
    id: entry

    required property var vm

    by: "KeyValueToParcelBuildingSprite"
    value: [vm.BuildingKind, 1]
    gray: !vm.Unlocked
    title: vm.EntryName
    subtitle: vm.BuildingBlurbText
    details: [
        Repeater {
            model: entry.vm.Unlocked ? entry.vm.Prices : []
            PriceTag {
                required property var modelData

                by: "ItemToResourceSprite"
                value: modelData.type
                text: Adapters.IntToCondensedNumberString(modelData.amount)
                affordable: modelData.affordable
            }
        },
        PriceTag {
            visible: entry.vm.Unlocked && entry.vm.BuildTime !== ""
            icon: "hourglass"
            tint: Theme.idle
            text: entry.vm.BuildTime
        },
        GameText {
            visible: !entry.vm.Unlocked
            strong: true
            font.pixelSize: 14
            color: Theme.refusal
            text: entry.vm.LevelUpText
        }
    ]
    onClicked: vm.OnBuildingIconPressed()

    GameText {
        anchors.verticalCenter: parent.verticalCenter
        strong: true
        text: entry.vm.LimitText
    }
    SlabButton {
        visible: entry.vm.Unlocked
        width: 104
        wide: true
        tint: Theme.build
        usable: entry.vm.Purchasable
        text: entry.vm.Prices.length || !entry.vm.Purchasable ? entry.vm.PurchaseText : "Free"
        onClicked: entry.vm.OnPurchaseButtonPressed()
        onRefused: entry.vm.OnPurchaseButtonPressed()

        AlertIconView {
            x: parent.width - width / 2
            y: -8
            vm: entry.vm.PurchaseButtonAlertIcon
        }
    }
}
