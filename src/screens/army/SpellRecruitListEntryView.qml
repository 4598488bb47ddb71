import QtQuick

TroopCard {
    id: card

    required property var vm

    by: "ItemToResourceSprite"
    value: vm.SpellItemType
    title: vm.SpellName
    count: vm.Count
    gray: !vm.Available || !vm.HasRoom && !vm.IsEquipped
    chosen: vm.IsEquipped
    onClicked: vm.OnEquipIconPressed()
    onInfoClicked: vm.OnInfoButtonPressed()

    GameText {
        anchors.centerIn: parent
        width: parent.width
        horizontalAlignment: Text.AlignHCenter
        strong: card.chosen
        color: card.chosen ? Qt.darker(Theme.go, 1.3) : Theme.ink
        font.pixelSize: Theme.small
        fontSizeMode: Text.HorizontalFit
        minimumPixelSize: 9
        maximumLineCount: 1
        text: card.chosen ? "Equipped" : !card.vm.Available ? "Not found yet" : !card.vm.HasRoom ? "Army is full" : "Space " + card.vm.ArmySpace
    }
}
