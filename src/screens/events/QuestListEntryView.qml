import QtQuick

Rectangle {
    id: card

    required property var vm

    implicitWidth: 400
    implicitHeight: Math.max(texts.height + 20, prize.height + 16)
    radius: 16
    color: vm.IsRewardClaimable ? Theme.pale(Theme.gold) : "white"
    border.color: vm.IsRewardClaimable ? Theme.gold : Theme.paperShade
    border.width: 2

    Column {
        id: texts

        x: 14
        width: prize.x - x - 10
        anchors.verticalCenter: parent.verticalCenter
        spacing: 2

        Title {
            width: parent.width
            elide: Text.ElideRight
            font.pixelSize: 18
            text: card.vm.QuestTitle
        }
        GameText {
            width: parent.width
            opacity: 0.75
            font.pixelSize: 14
            lineHeight: 0.85
            maximumLineCount: 3
            elide: Text.ElideRight
            text: card.vm.QuestDescription
        }
        ProgressLine {
            width: parent.width
            value: card.vm.PercentageComplete
            text: card.vm.IsMaxedOut ? Theme.quiet(Texts.of("maxed", [], "MAXED")) : card.vm.ProgressText
        }
    }
    SlabButton {
        id: prize

        anchors.right: parent.right
        anchors.rightMargin: 10
        anchors.verticalCenter: parent.verticalCenter
        width: 104
        wide: true
        text: Texts.of("Claim")
        tint: Theme.build
        usable: card.vm.IsRewardClaimable && !card.vm.IsClaiming
        pays: false
        onClicked: card.vm.OnClaimPrizeButtonPressed()
        price: PriceTag {
            by: "ItemToResourceSprite"
            value: card.vm.PrizeType
            text: "+" + card.vm.PrizeCount // not a price
        }
    }
}
