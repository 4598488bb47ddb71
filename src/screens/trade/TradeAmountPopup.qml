import QtQuick

// How many of something to trade or to make, and what that takes.
Popup {
    id: root

    required property var vm // a TradeAmountViewModel
    property string verb: "Trade"

    component Step: SlabButton {
        width: 64
        height: 60
        wide: true
        tint: Theme.map
        holdSteps: [{ startTime: 0.4, eventFires: 1, iterationSpeed: 0.12 }, { startTime: 2, eventFires: 1, iterationSpeed: 0.04 }]
    }

    visible: vm.IsActive
    title: Texts.of("ItemTypeEnum." + vm.ItemType)
    onClosed: vm.OnSelectionExitButtonPressed()

    SpriteImage {
        anchors.horizontalCenter: parent.horizontalCenter
        width: 104
        height: 104
        by: "ItemToResourceSprite"
        value: root.vm.ItemType
    }
    Row {
        anchors.horizontalCenter: parent.horizontalCenter
        spacing: Theme.gap

        Step {
            icon: "minus"
            usable: root.vm.AmountToTrade > 1
            onClicked: root.vm.OnDecrementAmountButtonPressed()
        }
        Title {
            width: 96
            height: 60
            horizontalAlignment: Text.AlignHCenter
            verticalAlignment: Text.AlignVCenter
            font.pixelSize: 42
            text: root.vm.AmountToTrade
        }
        Step {
            icon: "plus"
            onClicked: root.vm.OnIncrementAmountButtonPressed()
        }
    }
    Flow {
        width: parent.width
        spacing: Theme.margin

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
        usable: !root.vm.IsSending
        text: root.verb
        onClicked: root.vm.OnTradeButtonPressed()
    }
}
