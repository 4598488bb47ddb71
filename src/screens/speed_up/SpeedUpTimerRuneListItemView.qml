import QtQuick

ListRow {
    id: item

    required property var vm

    by: "ItemToResourceSprite"
    value: vm.ItemType
    title: vm.TitleText
    subtitle: vm.DetailText

    SlabButton {
        width: 96
        wide: true
        icon: "rune-stone"
        tint: Theme.runes
        text: item.vm.Price
        onClicked: item.vm.OnBuyAndUseButtonClicked()
    }
}
