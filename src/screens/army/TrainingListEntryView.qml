import QtQuick

TroopCard {
    id: card

    required property var vm
    readonly property bool isReady: vm.CanUpgrade && vm.NotMaxedOut

    by: "TroopTypeEnumToPortraitSprite"
    value: vm.TroopType
    title: vm.TroopName
    corner: "Lv " + vm.Level
    chosen: isReady
    hasInfo: false
    onClicked: vm.OnCardPressed()

    CardBar {
        anchors.fill: parent
        isReady: card.isReady
        ratio: card.vm.CardCountRatio
        text: card.vm.NotMaxedOut ? card.vm.CardCountRatioString : Texts.of("maxed", [], "MAXED")
    }
}
