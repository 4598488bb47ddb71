import QtQuick

View {
    id: view

    readonly property bool hasNextLevel: vm.IsUpgrading && !vm.IsMaxLevel && !vm.GHUpgradeRequired

    Sheet {
        title: (view.vm.IsUpgradingAssortedMultiSelectedWalls ? Texts.of("UpgradeView.UpgradeMultiWallsTitle")
              : view.vm.IsUpgrading ? view.vm.BuildingTypeName : view.vm.BuildingDetailsText)
             + (view.vm.BuildingCount > 1 ? " ×" + view.vm.BuildingCount : "")
        subtitle: view.vm.IsUpgradingAssortedMultiSelectedWalls ? "" : view.vm.CurrentLevelText
        by: "KeyValueToParcelBuildingSprite"
        value: [view.vm.BuildingKind, view.vm.LevelToShow]
        tint: view.vm.IsUpgrading ? Theme.go : Theme.map
        closable: !view.vm.IsGuided
        onClosed: view.vm.OnExitButtonPressed()
        footer: Column {
            visible: view.vm.IsUpgrading
            width: parent.width
            spacing: Theme.gap

            CalmTitle {
                visible: !view.hasNextLevel
                width: parent.width
                horizontalAlignment: Text.AlignHCenter
                font.pixelSize: Theme.normal
                color: Theme.refusal
                label: view.vm.IsMaxLevel ? "MAX LEVEL REACHED" : "GREAT HALL LEVEL " + view.vm.GHLevelRequired + " REQUIRED"
            }
            SlabButton {
                visible: !view.vm.IsMaxLevel
                width: parent.width
                wide: true
                icon: "upgrade"
                text: "Upgrade"
                usable: view.vm.CanPressUpgradeButton
                onClicked: view.vm.OnUpgradePressed()
                onRefused: view.vm.OnUpgradePressed()
                price: [
                    Repeater {
                        model: view.hasNextLevel ? view.vm.UpgradeRequirementsList : []
                        delegate: PriceTag {
                            required property var row

                            by: "ItemToResourceSprite"
                            value: row.ResourceType
                            text: Adapters.IntToCondensedNumberString(row.RequiredAmount)
                            affordable: row.MeetsRequirement
                        }
                    },
                    PriceTag {
                        visible: view.hasNextLevel && view.vm.TimeToBuild > 0
                        icon: "hourglass"
                        tint: Theme.idle
                        text: Adapters.TimeSpanToFriendlyString(view.vm.TimeToBuild)
                    }
                ]

                AlertIconView {
                    x: parent.width - width
                    y: -8
                    vm: view.vm.UpgradeButtonAlertIcon
                }
            }
        }

        Flickable {
            id: page

            anchors.fill: parent
            clip: true
            contentHeight: column.height

            ScrollFade { of: page }
            Column {
                id: column

                width: parent.width
                spacing: Theme.gap

                MarkupText {
                    width: parent.width
                    visible: view.hasNextLevel && !view.vm.IsUpgradingAssortedMultiSelectedWalls
                    strong: true
                    font.pixelSize: Theme.large
                    markup: Theme.quiet(view.vm.NextLevelText)
                }
                GameText {
                    width: parent.width
                    text: view.vm.BuildingDescription
                }
                Title {
                    visible: newBuildings.visible
                    text: "This level brings"
                }
                LevelGifts {
                    id: newBuildings

                    readonly property var all: Theme.rowsOf(view.vm.UnlockedUpgradeBuildingsList).map(row => ({
                        by: "KeyValueToParcelBuildingSprite", value: [row.BuildingKind, row.BuildingLevel], building: row.BuildingKind,
                        isNew: row.IsNewBuilding, level: row.IsBuildingUpgrade ? row.BuildingLevel : 0,
                        more: row.IsBuildingCapacityIncrease ? row.AdditionalBuildingsText : ""
                    }))

                    visible: view.vm.ShowNewBuildings && all.length > 0
                    width: parent.width
                    news: all.filter(gift => gift.isNew)
                    more: all.filter(gift => gift.more)
                    upgrades: all.filter(gift => gift.level)
                }
                Repeater {
                    model: view.vm.UpgradeStatsList
                    delegate: UpgradeStatsView { width: column.width }
                }
                DetailRow {
                    visible: view.vm.DisplayTaxMeter
                    width: parent.width
                    icon: "two-coins"
                    tint: Theme.gold
                    text: "Taxes: " + Adapters.IntToNumberString(Math.min(view.vm.TaxMeterSubViewModel.CurrentTaxes, view.vm.TaxMeterSubViewModel.MaxCapacityTaxes))
                        + " / " + Adapters.IntToNumberString(view.vm.TaxMeterSubViewModel.MaxCapacityTaxes)
                }
                ResyncTimer { vm: view.vm.TaxMeterSubViewModel; property: "CurrentTaxes"; running: view.isShown && view.vm.DisplayTaxMeter }
                DetailRow {
                    visible: view.vm.CitizenTimerSubViewModel.ShowCitizenTimerTab
                    width: parent.width
                    icon: "meeple"
                    tint: Theme.build
                    text: "Next citizen: " + view.vm.CitizenTimerSubViewModel.TimerString.toLowerCase()
                }
                ResyncTimer { vm: view.vm.CitizenTimerSubViewModel; property: "TimerString"; running: view.isShown && view.vm.CitizenTimerSubViewModel.ShowCitizenTimerTab }
                DetailRow {
                    visible: view.vm.IsAdBoosted && !boost.isOver && !view.vm.IsUpgrading
                    width: parent.width
                    icon: "speedometer"
                    tint: Theme.go
                    text: "Boosted for " + boost.text
                }
                Countdown {
                    id: boost

                    vm: view.vm
                    property: "AdBoostSecondsLeft"
                    running: view.isShown && view.vm.IsAdBoosted
                }
                Repeater {
                    model: view.vm.DefenseDetailsList
                    delegate: DetailRow {
                        required property var row

                        width: column.width
                        icon: "bullseye"
                        tint: Theme.battle
                        text: row.DamageType + ", range " + row.TileRange
                    }
                }
                Repeater {
                    model: view.vm.SentryDetailsList
                    delegate: DetailRow {
                        required property var row

                        width: column.width
                        icon: "spartan-helmet"
                        tint: Theme.stone
                        text: "Sentries: " + row.SentryCountString + ", range " + row.RangeString
                    }
                }
                Repeater {
                    model: view.vm.SpellDefenseDetailsList
                    delegate: DetailRow {
                        required property var row

                        width: column.width
                        icon: row.DoesDefend ? "check-mark" : "cross-mark"
                        tint: row.DoesDefend ? Theme.go : Theme.idle
                        text: row.SpellTypeText
                    }
                }
            }
        }
    }
}
