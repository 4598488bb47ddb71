import QtQuick

// Something that is to be had for ingredients. A special offer shines, and tells how long it lasts.
Rectangle {
    id: root

    required property var vm // a TradeCardViewModel
    property string verb: "Trade"

    width: ListView.view.width
    height: Math.max(84, wares.height + 20) + (vm.IsSpecial ? 10 : 0)
    radius: 16
    color: vm.IsSpecial ? Theme.pale(Theme.gold) : "white"
    border.color: vm.IsSpecial ? Theme.gold : Theme.ink
    border.width: vm.IsSpecial ? 4 : 2

    Countdown { id: end; vm: root.vm; running: root.vm.IsSpecial }
    Ribbon {
        visible: root.vm.IsSpecial
        x: -4
        y: -6
        z: 1
        tint: Theme.battle
        icon: "hourglass"
        text: end.isOver ? "This offer is over" : "Only today, for " + end.text
    }
    SpriteImage {
        id: picture

        x: 10
        anchors.verticalCenter: parent.verticalCenter
        width: 64
        height: 64
        by: "ItemToResourceSprite"
        value: root.vm.ItemType
    }
    CountTag {
        visible: root.vm.ItemCount > 1
        anchors.right: picture.right
        anchors.bottom: picture.bottom
        height: 24
        count: root.vm.ItemCount
    }
    InfoCorner {
        visible: root.vm.HasInfo
        x: -2
        onClicked: root.vm.OnInfoButtonPressed()
    }
    Column {
        id: wares

        x: 84
        width: trade.x - x - 8
        anchors.verticalCenter: parent.verticalCenter
        anchors.verticalCenterOffset: root.vm.IsSpecial ? 9 : 0 // below the ribbon
        spacing: 6

        Title {
            width: parent.width
            fontSizeMode: Text.HorizontalFit
            minimumPixelSize: 16
            font.pixelSize: 19
            wrapMode: Text.WordWrap
            lineHeight: lineCount > 1 ? 0.85 : 1
            text: Texts.of("ItemTypeEnum." + root.vm.ItemType)
        }
        Flow {
            width: parent.width
            spacing: 6

            Repeater {
                model: root.vm.TradeIngredients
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
        usable: root.vm.CanCraft && !(root.vm.IsSpecial && end.isOver)
        text: root.verb
        onClicked: root.vm.OnTradeButtonPressed()
        onRefused: root.vm.OnTradeButtonPressed()
    }
}
