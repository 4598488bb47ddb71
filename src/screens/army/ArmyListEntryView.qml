import QtQuick

TroopCard {
    id: card

    required property var vm

    by: "TroopTypeEnumToPortraitSprite"
    value: vm.MercenaryType
    title: vm.SoldierName
    count: vm.SoldierAmount
    onClicked: vm.OnInfoIconPressed()
    onInfoClicked: vm.OnInfoIconPressed()

    DismissButton { onClicked: card.vm.OnMinusButtonPressed() }
}
