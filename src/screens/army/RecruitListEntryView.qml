import QtQuick

TroopCard {
    id: card

    required property var vm
    readonly property int recruitType: vm.MercenaryType // whoever points at a troop finds its card by this

    by: "TroopTypeEnumToPortraitSprite"
    value: vm.MercenaryType
    title: vm.RecruitName
    corner: vm.Available ? "Lv " + vm.Level : ""
    note: !vm.Available ? "Not found yet" : !vm.HasRoom ? noRoomFor(vm.ArmySpace) : ""
    gray: note !== "" || !vm.CanAffordGoldCost
    onClicked: vm.OnRecruitIconPressed()
    onInfoClicked: vm.OnInfoIconPressed()

    PriceTag {
        visible: card.note === ""
        anchors.centerIn: parent
        text: Adapters.IntToCondensedNumberString(card.vm.RecruitPrice)
        affordable: card.vm.CanAffordGoldCost
    }
}
