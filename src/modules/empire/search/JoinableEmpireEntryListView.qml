import QtQuick

ListRow {
    id: row

    required property var vm

    by: "IntToEmpireSpritePicAdapter"
    value: vm.FlagID
    icon: "crown"
    tint: Theme.gold
    title: vm.EmpireName
    subtitle: (vm.JoinType > 0 ? Texts.of("Empire.CreateInviteTypeEntries." + vm.JoinType) + " · " : "") + Adapters.IntToCondensedNumberString(vm.CrownCounts) + " crowns"
    onClicked: vm.OnClickEmpireFlag()

    Icon { anchors.verticalCenter: parent.verticalCenter; width: 22; height: 22; name: "meeple-group"; opacity: 0.7 }
    Title { anchors.verticalCenter: parent.verticalCenter; font.pixelSize: Theme.normal; text: row.vm.MemberCountText }
}
