import QtQuick

InboxRow {
    id: row

    icon: "crown"
    tint: Theme.gold
    title: "Empires"
    text: vm.DisplayText

    InboxRow.Action { tint: Theme.map; text: "More"; onClicked: row.vm.OnMoreInfoButtonPressed() }
}
