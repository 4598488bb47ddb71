import QtQuick

InboxRow {
    id: row

    isPlayer: true
    isGift: vm.CanCollect
    by: "IntToProfilePicSpriteAdapter"
    value: vm.AvatarID
    title: vm.UserName
    text: Texts.of("Inbox.Referral.Message", [vm.UserName], "Someone has joined the world of Veyra on your invitation and earned you a gift!")

    InboxRow.Action {
        icon: "rune-stone"
        tint: Theme.runes
        usable: row.vm.CanCollect
        text: row.vm.CanCollect ? Texts.of("Collect") + " " + row.vm.RewardAmount : Texts.of("Collected", [], "Collected")
        onClicked: row.vm.OnCollectPressed()
        onRefused: row.vm.OnCollectPressed()
    }
}
