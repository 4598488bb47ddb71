import QtQuick

InboxRow {
    id: row

    by: "IntToEmpireSpritePicAdapter"
    value: vm.FlagSprite
    icon: "crown"
    tint: Theme.gold
    title: vm.EmpireName
    text: vm.InviterUserName + " invites you to join their empire."
    leadsOn: true
    onPictureTapped: vm.OnFlagClick()

    InboxRow.Action { text: "Accept"; onClicked: row.vm.OnClickAccept() }
    InboxRow.Action { text: "Decline"; tint: Theme.battle; onClicked: row.vm.OnClickDeny() }
}
