import QtQuick

InboxRow {
    id: row

    isGift: true
    by: vm.HoldsCrate ? "KeyValueToBuildingTypeSprite" : "ItemToResourceSprite"
    value: vm.HoldsCrate ? ["EpicLootCrate", 1] : vm.RewardItemType
    icon: "flying-flag"
    tint: Theme.gold
    title: Texts.of("Seasonal.3007.Name", [], "Territory Wars!")
    text: "Your empire came " + Adapters.IntToOrdinalString(vm.Placed) + ", and here is your share."

    InboxRow.Action { tint: Theme.build; text: Texts.of("Claim"); onClicked: row.vm.OnClaimPrizeButtonPressed() }
}
