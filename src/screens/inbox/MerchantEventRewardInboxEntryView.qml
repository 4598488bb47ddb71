import QtQuick

InboxRow {
    id: row

    isGift: true
    by: "KeyValueToBuildingTypeSprite"
    value: ["EpicLootCrate", 1]
    title: vm.MerchantName
    text: Texts.of("Inbox.MerchantEvent.RewardReceived", [vm.MerchantName], "Here is your reward from {0}!")

    InboxRow.Action { tint: Theme.build; text: Texts.of("Collect"); onClicked: row.vm.OnCollectButtonClicked() }
}
