import QtQuick

View {
    id: view

    Sheet {
        title: "Revolt!"
        subtitle: !view.vm.HasRevolt ? "" : view.vm.IsOver ? "It is decided" : end.isOver ? "The votes are being counted" : "Ends in " + end.text
        icon: "uprising"
        tint: Theme.battle
        onClosed: view.vm.CloseButtonPressed()
        footer: Row {
            visible: view.vm.HasRevolt
            width: parent.width
            spacing: Theme.gap

            SlabButton {
                width: (parent.width - parent.spacing) / 2
                wide: true
                usable: view.vm.CanVote
                icon: "check-mark"
                text: "For"
                onClicked: view.vm.UpvoteButtonPressed()
                onRefused: view.vm.UpvoteButtonPressed()
            }
            SlabButton {
                width: (parent.width - parent.spacing) / 2
                wide: true
                usable: view.vm.CanVote
                icon: "cross-mark"
                tint: Theme.battle
                text: "Against"
                onClicked: view.vm.DownvoteButtonPressed()
                onRefused: view.vm.DownvoteButtonPressed()
            }
        }

        Countdown { id: end; vm: view.vm; running: view.isShown }
        LoadNotice {
            visible: !view.vm.HasRevolt
            loading: view.vm.Loading
            icon: "vote"
            loadingText: "Counting the votes…"
            emptyText: "The members are content with their emperor."
        }
        Item {
            visible: view.vm.HasRevolt
            anchors.fill: parent

            Column {
                id: head

                width: parent.width
                spacing: Theme.gap

                GameText {
                    width: parent.width
                    horizontalAlignment: Text.AlignHCenter
                    text: view.vm.IsWon ? "The votes have been counted. Long live" : view.vm.IsOver ? "The votes have been counted: too few for" : "Shall this member be the new emperor?"
                }
                NameTitle {
                    width: parent.width
                    horizontalAlignment: Text.AlignHCenter
                    font.pixelSize: Theme.huge
                    text: view.vm.EmperorCandidateUsername
                }
                ProgressLine {
                    width: parent.width
                    fill: Theme.go
                    value: view.vm.VotesNeeded > 0 ? Math.min(1, view.vm.CurrentUpvoteCount / view.vm.VotesNeeded) : 0
                    text: view.vm.CurrentUpvoteCount + " of " + view.vm.VotesNeeded + " votes"
                }
            }
            ScrollList {
                anchors.fill: parent
                anchors.topMargin: head.height + Theme.gap
                model: view.vm.EmpireRevoltEntries
                delegate: ListRow {
                    id: vote

                    required property var row

                    width: ListView.view.width
                    by: "IntToProfilePicSpriteAdapter"
                    value: row.AvatarId
                    icon: "person"
                    title: row.Username

                    Medal {
                        width: 40
                        height: 40
                        icon: vote.row.IsUpvote ? "check-mark" : "cross-mark"
                        tint: vote.row.IsUpvote ? Theme.go : Theme.battle
                    }
                }
            }
        }
    }
}
