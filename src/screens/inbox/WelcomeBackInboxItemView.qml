import QtQuick

InboxRow {
    id: row

    isGift: true
    by: "KeyValueToBuildingTypeSprite"
    value: ["CommonLootCrate", 1]
    title: "Welcome back!"
    text: "Your people have kept something for you."

    InboxRow.Action { tint: Theme.build; text: Texts.of("Collect"); onClicked: row.vm.OnWelcomeButtonClicked() }
}
