import QtQuick

TroopCard {
    id: card

    required property var vm

    by: "ItemToResourceSprite"
    value: vm.SpellItemType
    title: Texts.of("ItemTypeEnum." + vm.SpellItemType)
    count: vm.Count
    hasInfo: false

    DismissButton { onClicked: card.vm.UnequipButtonPressed() }
}
