import QtQuick

// A member: who they are, their rank, when they were last there, and their crowns or what they gave.
ListRow {
    id: card

    required property var vm
    property string amount: Adapters.IntToCondensedNumberString(vm.CrownAmount)
    property string counted: "crown" // an icon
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
    subtitle: [rank ? rank.text : "", vm.LastActiveAt ? Texts.of("LastSeen", [vm.LastActiveAt]) : ""].filter(part => part).join("\n")
    onClicked: vm.OnAvatarClick()

    Title {
        anchors.verticalCenter: parent.verticalCenter
        font.pixelSize: Theme.normal
        text: card.amount
    }
    Medal {
        anchors.verticalCenter: parent.verticalCenter
        width: 30
        height: 30
        border.width: 0
        icon: card.counted
        tint: Theme.gold
    }
    Medal {
        parent: card
        visible: card.rank !== undefined
        x: 40
        y: card.height / 2 + 6
        width: 24
        height: 24
        border.width: 2
        icon: card.rank ? card.rank.icon : ""
        tint: card.rank ? card.rank.tint : Theme.idle
    }
}
