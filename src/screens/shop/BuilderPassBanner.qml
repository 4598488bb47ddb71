import QtQuick

// The builder pass: its price, or the runes of today for those who have it.
ShopBanner {
    id: root

    required property var vm
    readonly property bool isOwned: vm !== null && vm.IsOwned
    readonly property bool isDue: isOwned && next.isOver
    readonly property int gift: vm ? vm.RuneRewardAmount : 0

    by: "KeyValueToParcelBuildingSprite"
    value: ["BuilderHut", 5]
    tint: Theme.build
    title: Texts.of("SpecialOfferTypeEnum.1", [], "Builder Pass")
    text: isOwned ? Texts.of("BuilderPass.Owned", [gift, end.text],
                            "A second builder, and {0} runes every day. Ends in {1}.")
        : Texts.of("BuilderPass.Text", [gift], "A second builder, and {0} runes every day.")
    note: isOwned && !isDue && next.secondsLeft < 1e7 ? Texts.of("BuilderPass.Next", [next.text], "Next runes in {0}") : ""
    price: !vm ? "" : isOwned ? Texts.of("BuilderPass.Collect", [], "Collect") : vm.CostText || "..."
    tag: PriceTag {
        by: "ItemToResourceSprite"
        value: "Rune"
        text: root.isOwned ? root.gift : ""
    }
    priceTint: isOwned ? Theme.magic : Theme.go
    usable: isOwned ? isDue : vm !== null && vm.CostText !== ""
    onClicked: if (vm) vm.OnInfoButtonClicked()
    onPriceClicked: isOwned ? vm.OnCollectButtonClicked() : vm.OnPurchaseButtonClicked()

    Countdown { id: next; vm: root.vm; running: root.isOwned }
    Countdown { id: end; vm: root.vm; property: "SecondsToEnd"; running: root.isOwned }
}
