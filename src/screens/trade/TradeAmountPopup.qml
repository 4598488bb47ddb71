import QtQuick

// How many of something to trade or to make, and what that takes.
Popup {
    id: root

    required property var vm // a TradeAmountViewModel
    property string verb: "Trade"

    visible: vm.IsActive
    title: Texts.of("ItemTypeEnum." + vm.ItemType)
    onClosed: vm.OnSelectionExitButtonPressed()

    SpriteImage {
        anchors.horizontalCenter: parent.horizontalCenter
        width: 104
        height: 104
        by: "ItemToResourceSprite"
        value: root.vm.ItemType

        CountTag {
            visible: count > 1
            anchors.right: parent.right
            anchors.bottom: parent.bottom
            height: 30
            count: root.vm.AmountToTrade * root.vm.ItemCount
        }
    }
    AmountChooser {
        anchors.horizontalCenter: parent.horizontalCenter
        amount: root.vm.AmountToTrade
        less: root.vm.AmountToTrade > 1
        onRemoved: root.vm.OnDecrementAmountButtonPressed()
        onAdded: root.vm.OnIncrementAmountButtonPressed()
    }
    Flow {
        anchors.horizontalCenter: parent.horizontalCenter
        width: Math.min(parent.width, costs.reduce((sum, tag) => sum + tag.width + spacing, -spacing))
        spacing: Theme.gap

        readonly property var costs: Array.from(children).filter(child => child.ingredient)

        Repeater {
            model: root.vm.TradeIngredients
            delegate: IngredientTag {
                required property var modelData

                ingredient: modelData
            }
        }
    }
    SlabButton {
        anchors.horizontalCenter: parent.horizontalCenter
        width: 220
        height: 60
        pays: true
        usable: root.vm.CanTrade && !root.vm.IsSending
        text: root.verb
        onClicked: root.vm.OnTradeButtonPressed()
        onRefused: root.vm.OnTradeButtonPressed()
    }
}
