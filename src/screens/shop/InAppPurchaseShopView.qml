import QtQuick
import Game.Engine

// The shop under its awning: free things and today's deals first, then offers, runes, chests and gold.
View {
    id: view

    readonly property real unit: Math.max(90, Math.min(136, (column.width - 3 * Theme.gap) / 3.3))
    readonly property var parts: [deals, offers, runes, chests, gold]
    property int chosen: -1 // the part that was asked for, until the player scrolls on

    readonly property real place: chosen < 0 ? -1 : Math.max(0, Math.min(parts[chosen].y + 10, page.contentHeight - page.height))

    // Also once more shelves have come above it.
    onPlaceChanged: {
        if (chosen < 0) return;
        glide.to = place;
        glide.restart();
    }
    function leave() {
        page.contentY = 0; // whoever comes again begins at the top
        chosen = -1;
        vm.OnExitButtonPressed();
    }
    function price(ware) {
        return ware.ItemCostAmount > 0 ? Adapters.IntToNumberString(ware.ItemCostAmount) : Texts.of("Free", [], "FREE");
    }

    AndroidBackButtonHandler {
        removeOnInvoke: false
        onBackButtonFire: view.leave()
    }
    Countdown { id: newDeals; vm: view.vm; running: view.isShown }
    Timer {
        running: view.isShown && view.vm.IsForRunes
        interval: 60 // once the first shelves have their places
        onTriggered: view.chosen = 2
    }

    Rectangle {
        anchors.fill: parent
        color: Theme.paper

        Cover {}
    }
    SafeZone {
        id: safe

        KeepClear { anchors.fill: parent; anchors.topMargin: page.y + column.y }
        Flickable {
            id: page

            anchors.horizontalCenter: parent.horizontalCenter
            y: awning.y + awning.height - 14
            width: Math.min(parent.width, 640)
            height: tabs.y - y - 8
            clip: true
            // The last part, too, can come up to the awning.
            contentHeight: Math.max(column.y + column.height + Theme.margin, gold.height && gold.y + 10 + height)
            boundsBehavior: Flickable.DragAndOvershootBounds
            onMovementStarted: view.chosen = -1

            NumberAnimation { id: glide; target: page; property: "contentY"; duration: Theme.slow; easing.type: Easing.OutCubic }
            ScrollFade { of: page }

            Column {
                id: column

                x: Theme.margin
                y: 36 // below a notice
                width: page.width - 2 * x
                spacing: 28 // what is above a part hides behind the awning

                GameText {
                    readonly property bool isUnpacked: deals.shown || view.vm.ShopEntries.count > 0 || view.vm.IsStoreSilent

                    visible: view.vm.IsRestocking || !isUnpacked
                    width: parent.width
                    height: 120
                    horizontalAlignment: Text.AlignHCenter
                    verticalAlignment: Text.AlignVCenter
                    text: view.vm.IsRestocking ? Texts.of("Shop.Restocking", [], "The new deals are being unpacked...") : Texts.of("Loading")
                }
                ShopShelf {
                    id: deals

                    title: Texts.of("Shop.Info.DailyDeals.Title", [], "Daily Deals")
                    note: Texts.of("Shop.NewIn", [newDeals.text], "New in {0}")
                    explains: true
                    alertIcon: view.vm.FreshDealHeaderAlertIcon
                    onAsked: view.vm.OnDailyDealsInfoButtonClicked()
                    visible: shown && !view.vm.IsRestocking
                    model: view.vm.DailyDealEntries
                    delegate: WareCard {
                        required property var row

                        width: view.unit
                        by: "ItemToResourceSprite"
                        value: row.ItemType
                        title: Texts.of("ItemTypeEnum." + row.ItemType)
                        amount: "×" + row.ItemAmount
                        tint: row.IsAdWatchRequired ? Theme.magic : row.ItemCostAmount > 0 ? Theme.map : Theme.gold
                        price: row.IsAdWatchRequired ? Texts.of("Shop.WatchAd", [], "Watch ad") : view.price(row)
                        priceType: row.ItemCostAmount > 0 && !row.IsAdWatchRequired ? row.ItemCostType : 0
                        priceTint: row.IsAdWatchRequired ? Theme.magic : Theme.go
                        affordable: row.CanAfford
                        sold: row.IsBought
                        onClicked: row.OnPurchaseClicked()
                    }
                }
                Column {
                    id: offers

                    width: parent.width
                    spacing: Theme.gap
                    visible: specials.shown || view.vm.ShopBuilderHutSpecialOfferEntry || bundles.count > 0

                    ShopShelf {
                        id: specials

                        title: Texts.of("Shop.Info.SpecialOffers.Title", [], "Special Offers")
                        explains: true
                        onAsked: view.vm.OnSpecialOffersInfoButtonClicked()
                        visible: true
                        rowHeight: shown ? 190 : 0
                        model: view.vm.SpecialOfferEntries
                        delegate: SpecialOfferBanner {
                            width: Math.max(240, specials.width - (view.vm.SpecialOfferEntries.count > 1 ? 34 : 0))
                            height: 190
                        }
                    }
                    BuilderPassBanner {
                        visible: vm !== null
                        width: parent.width
                        vm: view.vm.ShopBuilderHutSpecialOfferEntry
                    }
                    Repeater {
                        id: bundles

                        model: view.vm.BuildABundleEntries

                        ShopBanner {
                            required property var row

                            width: offers.width
                            by: "PurchaseIdEnumToSpriteAdapter"
                            value: "BundleBuilderOne"
                            tint: Theme.go
                            title: Texts.of("Shop.Bundle.Title", [], "Your own bundle")
                            text: Texts.of("Shop.Bundle.Text", [], "Pick any three things, for one price.")
                            price: row.Price
                            onClicked: row.OnBuildNowButtonPressed()
                            onPriceClicked: row.OnBuildNowButtonPressed()
                        }
                    }
                }
                Column {
                    id: runes

                    width: parent.width
                    spacing: 8

                    ShopShelf {
                        title: Texts.of("Shop.Info.Runes.Title", [], "Runes")
                        visible: true
                        rowHeight: 0
                        explains: true
                        onAsked: view.vm.OnRunesInfoButtonClicked()
                    }
                    Grid {
                        width: parent.width
                        columns: 3
                        spacing: Theme.gap

                        Repeater {
                            model: view.vm.ShopEntries

                            WareCard {
                                required property var row

                                width: Math.floor((runes.width - 2 * Theme.gap) / 3)
                                by: "InAppPurchaseTypeEnumToSpriteAdapter"
                                value: row.InAppPurchaseType
                                title: row.Title
                                amount: Adapters.IntToNumberString(row.Amount)
                                tint: Theme.runes
                                price: row.CostText
                                onClicked: row.OnPurchaseButtonClicked()
                            }
                        }
                    }
                    Column {
                        visible: view.vm.IsStoreSilent
                        width: parent.width
                        spacing: 8

                        GameText {
                            width: parent.width
                            horizontalAlignment: Text.AlignHCenter
                            text: Texts.of("UnableToConnectToStore", [], "The store is not answering. Try again later!")
                        }
                        SlabButton {
                            anchors.horizontalCenter: parent.horizontalCenter
                            wide: true
                            icon: "clockwise-rotation"
                            tint: Theme.map
                            text: Texts.of("Shop.TryAgain", [], "Try again")
                            onClicked: view.vm.OnRetryButtonPressed()
                        }
                    }
                }
                ShopShelf {
                    id: chests

                    title: Texts.of("Shop.Chests", [], "Chests")
                    visible: shown && !view.vm.IsRestocking
                    card: Math.min(170, column.width * 0.36)
                    rowHeight: card + 102 // below a wider picture, too, there is room for two lines
                    model: view.vm.ShopChestEntries
                    delegate: WareCard {
                        required property var row

                        width: chests.card
                        height: chests.rowHeight - 4
                        scale: chests.sizeOf(this)
                        by: "KeyValueToDailyChestSprite"
                        value: [row.ItemType, false]
                        title: Texts.of("ItemTypeEnum." + row.ItemType)
                        tint: Theme.build
                        price: view.price(row)
                        priceType: row.ItemCostType
                        affordable: row.CanAfford
                        hasInfo: true
                        onClicked: row.OnPurchaseClicked()
                        onInfoClicked: row.OnInfoClicked()
                    }
                }
                Column {
                    id: gold

                    width: parent.width
                    spacing: 20

                    Repeater {
                        model: [
                            { title: Texts.of("Shop.Gold", [], "Gold"), key: "GoldDeals.", tint: Theme.gold, rows: view.vm.GoldOfferEntries },
                            { title: Texts.of("Shop.SpeedUps", [], "Speed-ups"), key: "SpeedUpPacks.", tint: Theme.map, rows: view.vm.SpeedUpPackEntries }
                        ]

                        ShopShelf {
                            id: shelf

                            required property var modelData

                            title: modelData.title
                            visible: shown && !view.vm.IsRestocking
                            model: modelData.rows
                            delegate: WareCard {
                                required property var row

                                width: Math.max(view.unit, (column.width - 2 * Theme.gap) / 3)
                                by: "ItemToResourceSprite"
                                value: row.ItemType
                                title: Texts.of(shelf.modelData.key + row.ItemId, [], Texts.of("ItemTypeEnum." + row.ItemType))
                                amount: Adapters.IntToNumberString(row.ItemAmount)
                                tint: shelf.modelData.tint
                                price: view.price(row)
                                priceType: row.ItemCostType
                                affordable: row.CanAfford
                                onClicked: row.OnPurchaseClicked()
                            }
                        }
                    }
                }
            }
        }
        Tabs {
            id: tabs

            x: page.x + column.x
            y: parent.height - height - Theme.margin
            width: column.width
            tabs: [
                { text: Texts.of("Shop.Tab.Deals", [], "Deals") }, { text: Texts.of("Shop.Tab.Offers", [], "Offers") },
                { text: Texts.of("Shop.Info.Runes.Title", [], "Runes") }, { text: Texts.of("Shop.Chests", [], "Chests") },
                { text: Texts.of("Shop.Gold", [], "Gold") }
            ]
            current: {
                if (view.chosen >= 0) return view.chosen;
                let found = 0;
                for (let i = 0; i < view.parts.length; ++i)
                    if (view.parts[i].visible && view.parts[i].height > 0 && view.parts[i].y <= page.contentY + 60) found = i;
                return found;
            }
            onChosen: index => view.chosen = index
        }
        ShopAwning {
            id: awning

            y: 62
            width: parent.width
            title: Texts.of("Shop.Title", [], "Shop")
            onClosed: view.leave()
        }
    }
    // Behind the resources.
    Rectangle {
        width: parent.width
        height: safe.y + awning.y
        color: Qt.darker(Theme.magic, 1.9)
    }
    InAppPurchaseShopPopupSpecialOfferView {
        anchors.fill: parent
        vm: view.vm.PopupSpecialOfferViewModel
    }
    InAppPurchaseShopChestPopupView {
        anchors.fill: parent
        vm: view.vm.ShopChestPopupViewModel
    }
    InAppPurchaseShopPopupRollRatesView {
        anchors.fill: parent
        vm: view.vm.PopupRollRatesViewModel
    }
    InAppPurchaseValidatingSubView {
        anchors.fill: parent
        vm: view.vm.ValidatingSubViewModel
    }
}
