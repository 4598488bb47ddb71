import QtQuick

View {
    id: view

    Sheet {
        share: 0.86
        title: "Outlaw trader"
        subtitle: "Bring him what it takes, and he asks no questions"
        icon: "bandit"
        tint: Theme.battle
        onClosed: view.vm.OnCloseButtonPressed()

        Column {
            id: owned

            width: parent.width
            spacing: 4
            visible: view.vm.PlayerAvailableTradeIngredients.length > 0

            GameText {
                opacity: 0.75
                font.pixelSize: 14
                text: "You have"
            }
            Flow {
                width: parent.width
                spacing: 14

                Repeater {
                    model: view.vm.PlayerAvailableTradeIngredients
                    delegate: Row {
                        required property var modelData

                        spacing: 4

                        SpriteImage { width: 28; height: 28; by: "ItemToResourceSprite"; value: modelData[0] }
                        Title { anchors.verticalCenter: parent.verticalCenter; font.pixelSize: Theme.normal; text: Adapters.IntToCondensedNumberString(modelData[1]) }
                    }
                }
            }
        }
        GameText {
            visible: view.vm.OutlawTradeShopItems.count === 0
            anchors.centerIn: parent
            width: parent.width
            horizontalAlignment: Text.AlignHCenter
            text: view.vm.IsLoading ? "He spreads out his wares…" : "He has nothing to trade right now."
        }
        ScrollList {
            anchors.fill: parent
            anchors.topMargin: owned.visible ? owned.height + Theme.gap : 0
            model: view.vm.OutlawTradeShopItems
            delegate: Rectangle {
                id: card

                required property var row

                width: ListView.view.width
                height: Math.max(112, wares.height + 24)
                radius: 16
                color: "white"
                border.color: Theme.ink
                border.width: 2

                SpriteImage {
                    id: picture

                    x: 10
                    anchors.verticalCenter: parent.verticalCenter
                    width: 78
                    height: 78
                    by: "ItemToResourceSprite"
                    value: card.row.ItemType
                }
                CountTag {
                    visible: card.row.ItemCount > 1
                    anchors.right: picture.right
                    anchors.bottom: picture.bottom
                    height: 24
                    count: card.row.ItemCount
                }
                InfoCorner {
                    x: -2
                    onClicked: card.row.OnInfoButtonPressed()
                }
                Column {
                    id: wares

                    x: 100
                    width: trade.x - x - 8
                    anchors.verticalCenter: parent.verticalCenter
                    spacing: 6

                    Title {
                        width: parent.width
                        fontSizeMode: Text.HorizontalFit
                        minimumPixelSize: 13
                        font.pixelSize: 19
                        text: Texts.of("ItemTypeEnum." + card.row.ItemType)
                    }
                    Flow {
                        width: parent.width
                        spacing: 10

                        Repeater {
                            model: card.row.TradeIngredients
                            delegate: IngredientTag {
                                required property var modelData

                                ingredient: modelData
                            }
                        }
                    }
                }
                SlabButton {
                    id: trade

                    anchors.right: parent.right
                    anchors.rightMargin: 10
                    anchors.verticalCenter: parent.verticalCenter
                    width: 96
                    height: 54
                    usable: card.row.CanCraft
                    text: "Trade"
                    onClicked: card.row.OnTradeButtonPressed()
                    onRefused: card.row.OnTradeButtonPressed()
                }
            }
        }
    }
    TradeAmountPopup { vm: view.vm.TradeSelectionViewModel }
    TradeBonusPopup { vm: view.vm.OutlawAdPopupViewModel }
    ItemInfoPopup { vm: view.vm.ItemInfoSubviewModel }
}
