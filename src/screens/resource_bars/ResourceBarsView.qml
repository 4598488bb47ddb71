import QtQuick

View {
    id: view

    readonly property var popups: view.vm.ResourceBarsPopupSubViewModel
    readonly property int bars: view.vm.GoldBarIsActive + view.vm.WoodBarIsActive + view.vm.StoneBarIsActive
                              + view.vm.RuneBarIsActive
    readonly property bool hasBars: isShown && bars > 0

    // On small screens all are as short as the longest, to be written as large.
    function amount(value) { return Theme.amount(value, row.one < 100); }

    SafeZone {
        KeepClear { kind: "bars"; visible: view.hasBars; anchors.fill: row }
        Row {
            id: row

            readonly property real one: Math.min(200, (width - (view.bars - 1) * spacing) / view.bars)

            // Two or three stand in the middle, as does what is below them.
            x: view.bars < 4 ? (parent.width - view.bars * (one + spacing) + spacing) / 2 : Theme.margin
            y: Theme.margin
            width: parent.width - 2 * Theme.margin
            spacing: Math.min(Theme.gap, parent.width / 54)

            ResourceChip {
                visible: view.vm.GoldBarIsActive
                resource: "Gold"
                amount: view.vm.GoldAmount
                width: row.one
                icon: "two-coins"
                text: view.amount(view.vm.GoldAmount)
                fill: view.vm.GoldPercent
                onClicked: view.vm.OnGoldBarClicked()
            }
            ResourceChip {
                visible: view.vm.WoodBarIsActive
                resource: "Wood"
                amount: view.vm.WoodAmount
                width: row.one
                icon: "log"
                tint: Theme.wood
                text: view.amount(view.vm.WoodAmount)
                fill: view.vm.WoodPercent
                onClicked: view.vm.OnWoodBarClicked()
            }
            ResourceChip {
                visible: view.vm.StoneBarIsActive
                resource: "Stone"
                amount: view.vm.StoneAmount
                width: row.one
                icon: "stone-block"
                tint: Theme.stone
                text: view.amount(view.vm.StoneAmount)
                fill: view.vm.StonePercent
                onClicked: view.vm.OnStoneClicked()
            }
            ResourceChip {
                visible: view.vm.RuneBarIsActive
                resource: "Rune"
                amount: view.vm.RuneAmount
                width: row.one
                icon: "rune-stone"
                tint: Theme.runes
                text: view.amount(view.vm.RuneAmount)
                onClicked: view.vm.OnRuneIconClicked()
            }
        }
    }
    Notice {
        id: notice

        visible: production.open >= 0
        middle: row.x + production.open * (row.one + row.spacing) + production.width / 2
        least: production.width

        Panel {
            id: production

            readonly property int open: view.popups.IsGoldPopupActive ? 0 : view.popups.IsWoodPopupActive ? 1
                                      : view.popups.IsStonePopupActive ? 2 : -1

            padding: notice.isTight ? 7 : 12
            radius: 14
            onOpenChanged: if (open >= 0) reading.restart()

            Row {
                spacing: 4

                SpriteImage {
                    anchors.verticalCenter: parent.verticalCenter
                    width: 22
                    height: 22
                    by: "ItemToResourceSprite"
                    value: ["Gold", "Wood", "Stone"][Math.max(0, production.open)]
                }
                GameText {
                    anchors.verticalCenter: parent.verticalCenter
                    strong: true
                    font.pixelSize: 14
                    text: {
                        const hourly = [view.popups.GoldProductionPerHour, view.popups.WoodProductionPerHour,
                                        view.popups.StoneProductionPerHour][Math.max(0, production.open)];
                        const boosted = [view.popups.IsGoldProductionBoosted, view.popups.IsWoodProductionBoosted,
                                         view.popups.IsStoneProductionBoosted][Math.max(0, production.open)];
                        return Adapters.IntToNumberString(hourly) + " an hour" + (boosted ? notice.isTight ? ", boosted" : "\nboosted" : "");
                    }
                }
            }
        }
        Timer {
            id: reading

            interval: 4000
            onTriggered: view.popups.OnClosePopupClicked()
        }
        MouseArea {
            anchors.fill: production
            onClicked: view.popups.OnClosePopupClicked()
        }
    }
}
