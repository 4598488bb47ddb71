import QtQuick

View {
    id: view

    component Invitation: SlabButton {
        height: 56
        wide: true
        icon: "envelope"
        tint: Theme.magic
        text: "Invite others to the game"
        onClicked: view.vm.OnInviteToGamePressed()
    }

    Sheet {
        title: "Ask friends"
        subtitle: "Each token of theirs fills your chests"
        icon: "three-friends"
        tint: Theme.map
        onClosed: view.vm.OnExitButtonPressed()

        Column {
            visible: view.vm.FriendsList.count === 0
            z: 1 // before the list, which is empty
            anchors.centerIn: parent
            width: parent.width
            spacing: Theme.gap

            GameText {
                width: parent.width
                horizontalAlignment: Text.AlignHCenter
                text: view.vm.IsKnown ? "You have no friends here yet. Bring some!" : Texts.of("Loading")
            }
            Invitation { anchors.horizontalCenter: parent.horizontalCenter; width: Math.min(320, parent.width) }
        }
        ScrollList {
            id: friends

            anchors.fill: parent
            model: view.vm.FriendsList
            delegate: Column {
                id: entry

                required property var row
                required property int index

                width: friends.width
                spacing: friends.spacing

                ListRow {
                    width: parent.width
                    by: "IntToProfilePicSpriteAdapter"
                    value: entry.row.AvatarID
                    title: entry.row.UserName
                    subtitle: entry.row.LocationString + (entry.row.LocationString ? " · " : "") + Texts.of("FriendEntry.FriendsSince", [entry.row.FriendsSinceString])

                    SlabButton {
                        width: 96
                        height: 48
                        tint: entry.row.HasSent ? Theme.idle : Theme.go
                        text: entry.row.HasSent ? Texts.of("SentButton", [], "SENT") : Texts.of("AskButton", [], "ASK")
                        onClicked: entry.row.OnInviteToOutpostPressed()
                    }
                }
                // After every third friend, and below one or two.
                Loader {
                    active: entry.index % 3 === 2 || friends.count < 3 && entry.index === friends.count - 1
                    visible: active
                    width: parent.width
                    sourceComponent: Invitation {}
                }
            }
        }
    }
}
