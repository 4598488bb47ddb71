import QtQuick

// What a TradeShopViewModel offers, below what the player has for it.
Item {
    id: root

    required property var vm
    property string verb: "Trade"
    property string loadingText
    property string emptyText

    anchors.fill: parent

    Column {
        id: owned

        width: parent.width
        spacing: 4
        visible: root.vm.PlayerAvailableTradeIngredients.length > 0

        GameText {
            opacity: 0.75
            font.pixelSize: 14
            text: "You have"
        }
        Flow {
            width: parent.width
            spacing: 14

            Repeater {
                model: root.vm.PlayerAvailableTradeIngredients
                delegate: Row {
                    required property var modelData

                    spacing: 4

                    SpriteImage { width: 28; height: 28; by: "ItemToResourceSprite"; value: modelData[0] }
                    Title { anchors.verticalCenter: parent.verticalCenter; font.pixelSize: Theme.normal; text: Adapters.IntToCondensedNumberString(modelData[1]) }
                }
            }
        }
    }
    LoadNotice {
        visible: root.vm.Wares.count === 0
        loading: root.vm.Loading
        loadingText: root.loadingText
        emptyText: root.emptyText
    }
    ScrollList {
        anchors.fill: parent
        anchors.topMargin: owned.visible ? owned.height : 0
        header: Item { height: Theme.gap } // for a ribbon
        model: root.vm.Wares
        delegate: TradeCard { verb: root.verb }
    }
}
