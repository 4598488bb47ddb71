import QtQuick

InboxRow {
    id: row

    icon: "spell-book"
    tint: Theme.magic
    title: "Spells!"
    text: "Cast them in battle to heal your troops, freeze towers or set them on fire."

    InboxRow.Action { tint: Theme.map; text: "More"; onClicked: row.vm.OnMoreInfoButtonPressed() }
}
