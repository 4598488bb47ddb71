import QtQuick

ListRow {
    id: item

    required property var vm
    readonly property bool isNarrow: width < 400 // the page's title says what it is for

    by: "ItemToResourceSprite"
    value: vm.ItemType
    label: isNarrow ? vm.TimeText : vm.TitleText
    subtitle: isNarrow ? "" : vm.DetailText

    SlabButton {
        width: 96
        wide: true
        icon: "rune-stone"
        tint: Theme.runes
        pays: true
        text: item.vm.Price
        onClicked: item.vm.OnBuyAndUseButtonClicked()
    }
}
