import QtQuick

// The button builds, the rest of the row tells more about the building.
ListRow {
    id: entry

    required property var vm
    readonly property bool isNarrow: width < 400

    by: "KeyValueToParcelBuildingSprite"
    value: [vm.BuildingKind, 1]
    gray: !vm.Unlocked
    color: vm.Unlocked ? "white" : "#ece5d6"
    title: vm.EntryName + (isNarrow ? "  " + vm.LimitText : "")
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
        Rectangle {
            visible: !entry.vm.Unlocked && entry.vm.RequiredGreatHall > 0
            width: 22
            height: 22
            radius: 11
            color: Theme.idle

            Icon {
                anchors.centerIn: parent
                name: "padlock"
                width: 14
                height: 14
            }
        },
        MarkupText {
            visible: !entry.vm.Unlocked
            width: Math.min(implicitWidth, entry.width - (entry.isNarrow ? 100 : 160))
            font.pixelSize: 14
            markup: Theme.quiet(entry.vm.LevelUpText)
        }
    ]
    onClicked: vm.OnBuildingIconPressed()

    GameText {
        visible: !entry.isNarrow
        anchors.verticalCenter: parent.verticalCenter
        strong: true
        text: entry.vm.LimitText
    }
    SlabButton {
        visible: entry.vm.Unlocked
        width: entry.isNarrow ? 94 : 104
        wide: true
        tint: Theme.build
        usable: entry.vm.Purchasable
        text: entry.vm.Prices.length || !entry.vm.Purchasable ? entry.vm.PurchaseText : "Free"
        onClicked: entry.vm.OnPurchaseButtonPressed()
        onRefused: entry.vm.OnPurchaseButtonPressed()

        AlertIconView {
            x: parent.width - width / 2
            y: -8
            from: "left"
            vm: entry.vm.PurchaseButtonAlertIcon
        }
    }
}
