import QtQuick

InboxRow {
    id: row

    by: "KeyValueToBuildingTypeSprite"
    value: ["Outpost", Math.max(1, Math.floor(vm.OutpostTierLevelEnum / 10))]
    icon: "tower-flag"
    title: vm.SharerUsername
    text: Texts.of("Inbox.SharedOutpost.Description", [vm.SharerUsername], "Your friend {0} has requested help with an outpost!")

    InboxRow.Action {
        tint: Theme.map
        text: row.vm.HasExpired ? Texts.of("ViewMyOutposts", [], "VIEW MY OUTPOSTS") : Texts.of("ViewOutpost", [], "VIEW OUTPOST")
        onClicked: row.vm.OnViewOutpostPressed()
    }
}
