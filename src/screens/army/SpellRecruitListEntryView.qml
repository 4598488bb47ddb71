import QtQuick

TroopCard {
    required property var vm

    signal taken

    by: "ItemToResourceSprite"
    value: vm.SpellItemType
    title: vm.SpellName
    count: vm.Count
    note: vm.IsEquipped ? "Equipped" : !vm.Available ? "Not found yet" : !vm.HasRoom ? noRoomFor(vm.ArmySpace) : "Space " + vm.ArmySpace
    gray: !vm.Available || !vm.HasRoom && !vm.IsEquipped
    chosen: vm.IsEquipped
    onClicked: {
        const wasEquipped = vm.IsEquipped;
        vm.OnEquipIconPressed();
        if (vm.IsEquipped && !wasEquipped) taken();
    }
    onInfoClicked: vm.OnInfoButtonPressed()
}
