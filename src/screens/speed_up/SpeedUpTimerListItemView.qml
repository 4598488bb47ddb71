import QtQuick

ListRow {
    id: item

    required property var vm

    by: "ItemToResourceSprite"
    value: vm.ItemType
    title: vm.TitleText
    subtitle: vm.DetailText

    GameText {
        anchors.verticalCenter: parent.verticalCenter
        strong: true
        text: "×" + item.vm.OwnedAmount
    }
    SlabButton {
        width: 96
        wide: true
        usable: item.vm.OwnedAmount > 0
        text: "Use"
        onClicked: item.vm.OnUseButtonClicked()
    }
}
