import QtQuick

ListRow {
    id: item

    required property var vm
    readonly property bool isNarrow: width < 400 // the page's title says what it is for

    by: "ItemToResourceSprite"
    value: vm.ItemType
    label: isNarrow ? vm.TimeText : vm.TitleText
    subtitle: isNarrow ? "" : vm.DetailText

    GameText {
        anchors.verticalCenter: parent.verticalCenter
        strong: true
        text: "×" + item.vm.OwnedAmount
    }
    SlabButton {
        width: 96
        wide: true
        pays: true
        usable: item.vm.OwnedAmount > 0
        text: "Use"
        onClicked: item.vm.OnUseButtonClicked()
    }
}
