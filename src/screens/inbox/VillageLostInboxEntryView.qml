import QtQuick

InboxRow {
    by: "IntToEmpireSpritePicAdapter"
    value: vm.EmpireFlagId
    icon: "village"
    tint: Theme.battle
    title: vm.CityName
    text: vm.EmpireName + " has taken this village from your empire."
}
