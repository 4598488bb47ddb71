import QtQuick

TroopCard {
    id: card

    required property var vm
    readonly property string reason: !vm.Available ? "Not found yet" : !vm.HasRoom ? "Army is full" : ""

    by: "TroopTypeEnumToPortraitSprite"
    value: vm.MercenaryType
    title: vm.RecruitName
    corner: vm.Available ? "Lv " + vm.Level : ""
    gray: reason !== "" || !vm.CanAffordGoldCost
    onClicked: vm.OnRecruitIconPressed()
    onInfoClicked: vm.OnInfoIconPressed()

    PriceTag {
        visible: card.reason === ""
        anchors.centerIn: parent
        text: Adapters.IntToCondensedNumberString(card.vm.RecruitPrice)
        affordable: card.vm.CanAffordGoldCost
    }
    GameText {
        visible: card.reason !== ""
        anchors.centerIn: parent
        width: parent.width
        horizontalAlignment: Text.AlignHCenter
        font.pixelSize: Theme.small
        fontSizeMode: Text.HorizontalFit
        minimumPixelSize: 9
        maximumLineCount: 1
        text: card.reason
    }
}
