import QtQuick

InboxRow {
    id: row

    icon: "compass"
    tint: Theme.go
    title: "New to Veyra?"
    text: "Read how to build your base, raise an army and find treasure."

    InboxRow.Action { tint: Theme.map; text: "More"; onClicked: row.vm.OnMoreInfoButtonPressed() }
}
