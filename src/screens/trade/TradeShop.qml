import QtQuick

// What a TradeShopViewModel offers, below what the player has for it.
Item {
    id: root

    required property var vm
    property string verb: "Trade"
    property string loadingText
    property string emptyText

    anchors.fill: parent

    // What there is of anything else stands beside its price.
    Flow {
        id: owned

        width: parent.width
        spacing: Theme.gap
        visible: resources.count > 0

        Repeater {
            id: resources

            model: root.vm.PlayerAvailableTradeIngredients.filter(ingredient => Theme.isResource(ingredient[0]))
            delegate: Rectangle {
                required property var modelData

                width: sprite.width + amount.width + 16
                height: sprite.height
                radius: height / 2
                color: Theme.bar

                SpriteImage { id: sprite; width: 28; height: 28; by: "ItemToResourceSprite"; value: modelData[0] }
                Title {
                    id: amount

                    x: sprite.width + 5
                    anchors.verticalCenter: parent.verticalCenter
                    font.pixelSize: Theme.normal
                    color: "white"
                    text: Adapters.IntToCondensedNumberString(modelData[1])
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
