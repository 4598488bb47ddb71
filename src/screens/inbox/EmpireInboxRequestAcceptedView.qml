import QtQuick

InboxRow {
    id: row

    by: "IntToEmpireSpritePicAdapter"
    value: vm.FlagSprite
    icon: "crown"
    tint: Theme.gold
    title: vm.EmpireName
    text: "The gates are open: you belong to this Empire now."
    leadsOn: true
    onPictureTapped: vm.OnFlagClick()

    InboxRow.Action { tint: Theme.map; text: "Visit"; onClicked: row.vm.OnVisitPressed() }
}
