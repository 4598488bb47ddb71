import QtQuick

// What an offer holds, down to the last thing, and what it costs.
View {
    id: view

    readonly property bool isSold: view.vm.IsFullyBought && (view.vm.IsForMoney || view.vm.ShowTimer)
    readonly property string name: Texts.of("ItemTypeEnum." + view.vm.ItemType)
    readonly property string amount: Adapters.IntToNumberString(view.vm.ItemAmount)
    readonly property bool isPaidInThings: view.vm.ItemCostAmount > 0 && !view.vm.IsAdWatchRequired && !view.isSold

    Countdown { id: end; vm: view.vm; running: view.vm.IsActive }

    Popup {
        visible: view.vm.IsActive
        title: view.vm.IsForMoney ? view.vm.Title : view.vm.IsPack ? view.name : view.amount + " × " + view.name
        widest: 440
        onClosed: view.vm.OnCloseButtonPressed()

        Item {
            visible: !view.vm.IsForMoney
            width: parent.width
            height: 132

            Rays { anchors.centerIn: parent; width: 190; height: 190; tint: Theme.gold }
            SpriteImage {
                anchors.centerIn: parent
                width: 116
                height: 116
                by: "ItemToResourceSprite"
                value: view.vm.ItemType
            }
            Title {
                visible: view.vm.IsPack
                anchors.horizontalCenter: parent.horizontalCenter
                anchors.bottom: parent.bottom
                outlined: true
                font.pixelSize: 28
                text: view.amount
            }
        }
        GameText {
            visible: text !== ""
            width: parent.width
            horizontalAlignment: Text.AlignHCenter
            maximumLineCount: 3
            elide: Text.ElideRight
            text: view.vm.IsForMoney ? view.vm.Description : Texts.of("ItemTypeEnum." + view.vm.ItemType + ".description")
        }
        ListView {
            id: list

            visible: view.vm.IsForMoney
            width: parent.width
            height: Math.min(contentHeight, view.height - 420)
            clip: true
            spacing: 8
            interactive: contentHeight > height
            model: view.vm.OfferEntries
            delegate: OfferLine {
                width: list.width
                onTryOn: skin => view.vm.OnTryOnPressed(skin)
            }

            ScrollFade { of: list }
        }
        Row {
            anchors.horizontalCenter: parent.horizontalCenter
            visible: view.vm.ShowTimer && !view.isSold && !end.isOver
            spacing: 6

            Medal { width: 24; height: 24; border.width: 0; icon: "hourglass"; tint: Theme.ink }
            GameText {
                anchors.verticalCenter: parent.verticalCenter
                strong: true
                font.pixelSize: 15
                text: Texts.of("Shop.EndsIn", [end.text], "Ends in {0}")
            }
        }
        GameText {
            visible: view.vm.IsForMoney && view.vm.MaxPurchasesAllowed < 1000 // else there is no limit
            width: parent.width
            horizontalAlignment: Text.AlignHCenter
            font.pixelSize: 15
            text: Texts.of("Shop.Bought", [view.vm.TotalPurchasedCount, view.vm.MaxPurchasesAllowed], "Bought {0} of {1}")
        }
        SlabButton {
            visible: view.isPaidInThings
            width: parent.width
            wide: true
            usable: !view.vm.IsWaiting
            tint: view.vm.CanAfford ? Theme.go : Theme.idle
            text: Texts.of("Shop.Buy", [], "Buy")
            price: PriceTag {
                by: "ItemToResourceSprite"
                value: view.vm.ItemCostType
                text: Adapters.IntToNumberString(view.vm.ItemCostAmount)
                affordable: view.vm.CanAfford || view.vm.IsWaiting
            }
            onClicked: view.vm.OnPurchaseButtonPressed()
        }
        SlabButton {
            visible: (!view.vm.IsAdWatchRequired || view.isSold) && !view.isPaidInThings
            width: parent.width
            height: 62
            wide: true
            pays: true
            usable: !view.isSold && (!view.vm.IsForMoney || view.vm.CostText !== "")
            text: view.isSold ? Texts.of("Shop.Sold", [], "Yours")
                : view.vm.IsForMoney ? view.vm.CostText || "..."
                : Texts.of("Shop.TakeFree", [], "Take it for free")
            tint: view.vm.CanAfford ? Theme.go : Theme.idle
            onClicked: view.vm.OnPurchaseButtonPressed()
        }
        AdOfferButton {
            visible: view.vm.IsAdWatchRequired && !view.isSold
            width: parent.width
            vm: view.vm
            text: Texts.of("Shop.TakeFree", [], "Take it for free")
            onClicked: view.vm.OnPurchaseButtonPressed()
        }
    }
}
