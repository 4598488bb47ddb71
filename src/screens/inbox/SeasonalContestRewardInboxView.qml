import QtQuick

InboxRow {
    id: row

    isGift: true
    by: vm.HoldsCrate ? "KeyValueToBuildingTypeSprite" : "ItemToResourceSprite"
    value: vm.HoldsCrate ? ["EpicLootCrate", 1] : vm.RewardItemType
    icon: "trophy"
    tint: Theme.gold
    title: Adapters.IntToOrdinalString(vm.Placed) + " place!"
    text: "You have won a prize of the season."

    InboxRow.Action { tint: Theme.build; text: Texts.of("Claim"); onClicked: row.vm.OnClaimPrizeButtonPressed() }
}
