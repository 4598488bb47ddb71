import QtQuick

// What the members of an empire have done in a war, and their battles to watch again.
Item {
    id: root

    required property var vm // a StrongholdWarEmpireDetailPopupViewModel

    function share(part) { return part < 0 ? "–" : Adapters.FloatToExactPercentageString(part); }

    component Wait: LoadNotice { // for the members of the empire
        isLoading: root.vm.IsLoading
        hasFailed: root.vm.HasFailed
        loadingText: "The heralds count…"
        onRetried: root.vm.OnRetryButtonPressed()
    }

    anchors.fill: parent

    Popup {
        visible: root.vm.IsActive
        title: root.vm.EmpireName
        onClosed: root.vm.OnCloseButtonPressed()

        Item {
            width: parent.width
            height: Math.min(330, root.height - 330)

            Wait { visible: root.vm.Participants.length === 0; emptyText: "Nobody has attacked yet." }
            ScrollList {
                anchors.fill: parent
                page: root.vm.EmpireName
                model: root.vm.Participants
                delegate: ListRow {
                    required property var modelData

                    width: ListView.view.width
                    by: "IntToProfilePicSpriteAdapter"
                    value: modelData[1]
                    title: modelData[0]
                    subtitle: Adapters.IntToCondensedNumberString(modelData[2]) + " crowns"

                    Title { anchors.verticalCenter: parent.verticalCenter; font.pixelSize: Theme.normal; text: root.share(modelData[3]) }
                    Title { anchors.verticalCenter: parent.verticalCenter; font.pixelSize: Theme.normal; text: root.share(modelData[4]) }
                }
            }
        }
        SlabButton {
            width: parent.width
            height: 56
            wide: true
            icon: "film-projector"
            tint: Theme.map
            usable: root.vm.HasReplays
            text: "Their battles"
            onClicked: root.vm.OnViewReplaysButtonPressed()
            onRefused: root.vm.OnViewReplaysButtonPressed()
        }
    }
    Popup {
        visible: root.vm.IsReplayListActive
        title: "Battles"
        icon: "film-projector"
        tint: Theme.map
        onClosed: root.vm.OnCloseReplaysButtonPressed()

        Item {
            width: parent.width
            height: Math.min(400, root.height - 260)

            Wait { visible: root.vm.Replays.length === 0; emptyText: "Those who have fought here are members no more." }
            ScrollList {
                anchors.fill: parent
                model: root.vm.Replays
                delegate: ListRow {
                    required property int index
                    required property var modelData

                    width: ListView.view.width
                    height: 70
                    by: "IntToProfilePicSpriteAdapter"
                    value: modelData[1]
                    title: modelData[0]
                    subtitle: "Stronghold " + modelData[2] + " · " + root.share(modelData[3]) + " · " + Adapters.TimeSpanToFriendlyString(Math.max(1, modelData[4])) + " ago"

                    SlabButton {
                        width: 52
                        height: 48
                        icon: "play-button"
                        tint: Theme.map
                        usable: !root.vm.IsFetchingReplay
                        onClicked: root.vm.OnViewReplayButtonPressed(index)
                    }
                }
            }
        }
    }
}
