import QtQuick

// A member: who they are, their rank, when they were last there, and their crowns.
ListRow {
    id: card

    required property var vm
    property string amount: Adapters.IntToCondensedNumberString(vm.CrownAmount) // of crowns, or of what they gave
    readonly property var rank: ({
        1: { text: "Emperor", icon: "laurel-crown", tint: Theme.gold },
        2: { text: "Senator", icon: "scroll-quill", tint: Theme.magic },
        3: { text: "Lord", icon: "shield", tint: Theme.map }
    })[vm.EmpireRank]

    by: "IntToProfilePicSpriteAdapter"
    value: vm.PlayerAvatar
    icon: "person"
    chosen: vm.IsPlayer
    title: vm.MemberName
    subtitle: [rank ? rank.text : "", vm.LastActiveAt ? Texts.of("LastSeen", [vm.LastActiveAt]) : ""].filter(part => part).join(" · ")
    onClicked: vm.OnAvatarClick()

    Title {
        anchors.verticalCenter: parent.verticalCenter
        font.pixelSize: Theme.normal
        text: card.amount
    }
    Medal {
        anchors.verticalCenter: parent.verticalCenter
        width: 34
        height: 34
        icon: card.rank ? card.rank.icon : "crown"
        tint: card.rank ? card.rank.tint : Theme.idle
    }
}
