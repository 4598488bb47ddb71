import QtQuick

TroopCard {
    required property var vm

    by: "ItemToResourceSprite"
    value: vm.SpellItemType
    title: vm.SpellName
    count: vm.Count
    note: vm.IsEquipped ? "Equipped" : !vm.Available ? "Not found yet" : !vm.HasRoom ? "Army is full" : "Space " + vm.ArmySpace
    gray: !vm.Available || !vm.HasRoom && !vm.IsEquipped
    chosen: vm.IsEquipped
    onClicked: vm.OnEquipIconPressed()
    onInfoClicked: vm.OnInfoButtonPressed()
}
