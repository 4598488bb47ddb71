import QtQuick

View {
    id: view

    readonly property bool withNext: vm.ShowUpgrade && vm.HasNextLevel
    // Who fights hand to hand looks for nothing else once all of these have fallen.
    readonly property bool onlyHunts: vm.RangeType === 0 && vm.FavoriteTargetText !== "Nearest"

    Sheet {
        title: Theme.named(view.vm.SoldierName)
        subtitle: view.vm.CurrentLevel > 0 ? view.vm.CurrentLevelText : "Not found yet"
        icon: view.vm.ShowUpgrade ? "upgrade" : "info"
        tint: view.vm.ShowUpgrade ? Theme.go : Theme.map
        onClosed: view.vm.OnExitButtonPressed()
        footer: Column {
            visible: view.vm.ShowUpgrade
            width: parent.width
            spacing: Theme.gap

            CardBar {
                visible: view.vm.HasNextLevel
                width: parent.width
                isReady: view.vm.Cards >= view.vm.CardsNeeded
                ratio: view.vm.CardCountRatio
                text: view.vm.CardBarText
            }
            CalmTitle {
                width: parent.width
                visible: !view.vm.HasNextLevel || view.vm.NeedsLevel
                horizontalAlignment: Text.AlignHCenter
                font.pixelSize: Theme.normal
                color: view.vm.HasNextLevel ? Theme.refusal : Theme.gain
                label: view.vm.HasNextLevel ? "Training ground level " + view.vm.TrainingGroundLevelCap + " required" : "MAX LEVEL REACHED"
            }
            SlabButton {
                visible: view.vm.HasNextLevel
                width: parent.width
                wide: true
                icon: "upgrade"
                text: "Upgrade"
                usable: view.vm.CanUpgrade
                onClicked: view.vm.OnUpgradeButtonPressed()
                onRefused: view.vm.OnUpgradeNotAvailablePressed()
                price: PriceTag {
                    by: "ItemToResourceSprite"
                    value: "TrainingScroll"
                    owned: view.vm.TrainingBookCount
                    text: view.vm.UpgradeCost
                    affordable: view.vm.CanTrain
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

                Item {
                    width: parent.width
                    height: Math.max(120, about.height)

                    SpriteImage {
                        id: picture

                        width: 120
                        height: 120
                        by: "TroopTypeEnumToPortraitSprite"
                        value: view.vm.TroopType
                    }
                    GameText {
                        id: about

                        x: picture.width + Theme.gap
                        width: parent.width - x
                        anchors.verticalCenter: parent.verticalCenter
                        text: view.vm.DescriptionText
                    }
                }
                Title {
                    visible: view.withNext
                    text: view.vm.NextLevelText + " brings"
                }
                TroopFigureBar {
                    icon: "hearts"
                    tint: Theme.battle
                    name: "Hit points"
                    amount: view.vm.CurrentHP
                    fill: view.vm.PercentFullHP
                    increase: view.withNext ? view.vm.IncreaseHP : 0
                    nextFill: view.vm.PercentFullNextHP
                }
                TroopFigureBar {
                    icon: "broadsword"
                    tint: Theme.build
                    name: "Damage per second"
                    amount: view.vm.CurrentDPS
                    fill: view.vm.PercentFullDPS
                    increase: view.withNext ? view.vm.IncreaseDPS : 0
                    nextFill: view.vm.PercentFullNextDPS
                }
                TroopFigureBar {
                    icon: "two-coins"
                    tint: Theme.gold
                    name: "Price"
                    isCost: true
                    amount: view.vm.CurrentRecruitCost
                    fill: view.vm.PercentFullRecruitCost
                    increase: view.withNext ? view.vm.IncreaseRecruitCost : 0
                    nextFill: view.vm.PercentFullNextRecruitCost
                }
                Flow {
                    width: parent.width
                    spacing: 8

                    InfoFact { icon: "hourglass"; tint: Theme.idle; name: "Training"; text: view.vm.RecruitmentTimeText }
                    InfoFact { icon: "meeple-group"; tint: Theme.wood; name: "Army space"; text: view.vm.HousingSpace }
                    InfoFact { by: "DamageClassTypeEnumToDamageTypeSprite"; value: view.vm.DamageClassType; name: "Damage"; text: view.vm.TargetTypeText }
                    InfoFact { icon: "bullseye"; tint: Theme.map; name: view.onlyHunts ? "Goes only for" : "Favorite target"; text: view.vm.FavoriteTargetText }
                    InfoFact { icon: "running-shoe"; tint: Theme.go; name: "Movement"; text: view.vm.TroopSpeedText }
                    InfoFact { icon: "fist"; tint: Theme.build; name: "Attack"; text: view.vm.AttackSpeedText }
                    InfoFact { by: "SoldierRangeTypeEnumToSprite"; value: view.vm.RangeType; name: "Fights"; text: view.vm.RangeTypeText }
                }
            }
        }
    }
}
