import QtQuick
import Game.Engine

View {
    id: view

    // What the function of a building looks like, by its type.
    readonly property var functions: ({
        1: { icon: "throne-king", tint: Theme.gold },
        5: { icon: "crossed-swords", tint: Theme.battle },
        8: { icon: "armor-upgrade", tint: Theme.battle },
        12: { icon: "stone-wall", tint: Theme.build },
        18: { icon: "eagle-emblem", tint: Theme.gold },
        23: { icon: "campfire", tint: Theme.build },
        24: { icon: "paw-print", tint: Theme.build }
    })
    readonly property var anyFunction: ({ icon: "fizzing-flask", tint: Theme.magic })

    enter: NumberAnimation { target: slide; property: "y"; from: 140; to: 0; duration: Theme.calm; easing.type: Easing.OutCubic }

    AndroidBackButtonHandler {
        removeOnInvoke: false
        onBackButtonFire: view.vm.OnBackButtonPressed()
    }
    SafeZone {
        Item {
            id: panel

            anchors.left: parent.left
            anchors.right: parent.right
            anchors.bottom: parent.bottom
            anchors.bottomMargin: Theme.margin
            readonly property bool turns: view.vm.EditNewBuilding && Theme.rowsOf(view.vm.EditBuildingButtons).some(row => row.RotateButtonActive)

            height: turns ? 190 : 158 // a button, and the label above it
            transform: slide

            Translate { id: slide }

            BuildingLabel {
                visible: bar.count > 0
                anchors.horizontalCenter: parent.horizontalCenter
                building: view.vm.BuildingName
                detail: view.vm.EditNewBuilding ? "Drag it to its place"
                      : view.vm.BuildingLevel > 0 ? "Level " + view.vm.BuildingLevel : "Under construction"
            }
            Row {
                visible: view.vm.EditNewBuilding && bar.count > 0
                anchors.horizontalCenter: parent.horizontalCenter
                y: 60
                spacing: 6

                Repeater {
                    model: view.vm.NewBuildingPrices
                    delegate: PriceTag {
                        required property var modelData

                        by: "ItemToResourceSprite"
                        value: modelData.type
                        text: Adapters.IntToCondensedNumberString(modelData.amount)
                    }
                }
                PriceTag {
                    visible: view.vm.NewBuildingSeconds > 0
                    icon: "hourglass"
                    tint: Theme.stone
                    text: Adapters.TimeSpanToFriendlyString(view.vm.NewBuildingSeconds)
                }
            }
            Repeater {
                id: bar

                model: view.vm.EditBuildingButtons

                Item {
                    id: row

                    required property var modelData
                    readonly property var look: view.functions[modelData.BuildingType] || view.anyFunction
                    readonly property int count: Math.max(1, Array.from(buttons.children).filter(button => button.visible).length)
                    readonly property real side: Math.min(84, (view.width - 2 * Theme.margin + Theme.gap) / count - Theme.gap)

                    x: (panel.width - width) / 2 // it may leave before it has a parent
                    y: panel.height - height
                    width: buttons.width
                    height: buttons.height

                    MouseArea { anchors.fill: parent } // a tap between two buttons means neither
                    Row {
                        id: buttons

                        spacing: Theme.gap

                        SlabButton {
                            visible: row.modelData.FunButtonActive || row.modelData.IsLoadingActive
                            width: row.side
                            usable: !row.modelData.IsLoadingActive
                            icon: usable ? row.look.icon : "hourglass"
                            tint: row.look.tint
                            text: row.modelData.BuildingFunctionText || "OPEN"
                            onClicked: view.vm.OnFunButtonPressed()

                            AlertIconView { vm: view.vm.FunctionButtonAlertIcon; anchors.right: parent.right }
                        }
                        SlabButton {
                            visible: row.modelData.SecondaryFunButtonActive
                            width: row.side
                            icon: "electric"
                            tint: Theme.map
                            text: row.modelData.BuildingSecondaryFunctionText
                            onClicked: view.vm.OnSecondaryFunButtonPressed()
                        }
                        SlabButton {
                            visible: row.modelData.UpgradeButtonActive
                            width: row.side
                            icon: "upgrade"
                            tint: Theme.go
                            text: "UPGRADE"
                            onClicked: view.vm.OnUpgradeButtonPressed()

                            AlertIconView { vm: view.vm.EditUpgradeButtonAlertIcon; anchors.right: parent.right }
                        }
                        PricedButton {
                            visible: row.modelData.SpeedUpButtonActive
                            width: row.side
                            icon: "fast-forward-button"
                            tint: Theme.magic
                            text: view.vm.RuneCost > 0 ? "SPEED UP" : "FINISH"
                            price: view.vm.RuneCost
                            item: 101 // a rune
                            onClicked: view.vm.OnSpeedUpButtonPressed()

                            AlertIconView {
                                vm: view.vm.RuneButtonAlertIcon
                                anchors.right: parent.right
                                from: "left" // above it stands what it costs
                            }
                        }
                        PricedButton {
                            visible: row.modelData.ActivateButtonActive
                            width: row.side
                            icon: "hammer-nails"
                            tint: Theme.build
                            text: "ACTIVATE"
                            price: view.vm.ActivationCost
                            item: view.vm.ActivationCostItemType
                            onClicked: view.vm.OnActivateButtonPressed()
                        }
                        SlabButton {
                            visible: row.modelData.AdBoostButtonActive
                            width: row.side
                            icon: "clapperboard"
                            tint: Theme.build
                            text: usable ? "BOOST" : "BOOSTED"
                            usable: !view.vm.IsAdBoosted
                            onClicked: view.vm.OnAdBoostButtonPressed()
                            onRefused: view.vm.OnActiveAdBoostButtonPressed()
                        }
                        SlabButton {
                            readonly property var pass: view.vm.EditBuilderPassSubscriptionButtonViewModel

                            visible: row.modelData.BuilderPassSubscriptionButtonActive && !view.vm.EditNewBuilding
                            width: row.side
                            icon: pass.IsOwned ? "present" : "ticket"
                            tint: Theme.gold
                            text: pass.IsOwned ? "REWARD" : "PASS"
                            usable: !pass.IsOwned || pass.CanCollect
                            onClicked: pass.OnButtonPressed()
                        }
                        SlabButton {
                            visible: row.modelData.RotateButtonActive
                            width: row.side
                            icon: "clockwise-rotation"
                            tint: Theme.map
                            text: "TURN"
                            onClicked: view.vm.OnRotateButtonClicked()
                        }
                        SlabButton {
                            visible: row.modelData.InfoButtonActive
                            width: row.side
                            icon: "info"
                            tint: Theme.map
                            text: "INFO"
                            onClicked: view.vm.OnInfoButtonPressed()
                        }
                    }
                }
            }
        }
    }
}
