import QtQuick

InboxRow {
    id: row

    icon: "quill"
    tint: Theme.battle
    title: vm.UserName
    text: Texts.of("Inbox.UsernameRejected.Description", [vm.UserName], "Your username has been rejected!")

    InboxRow.Action { icon: "quill"; tint: Theme.map; text: "Change name"; onClicked: row.vm.OnChangeNameButtonClicked() }
}
