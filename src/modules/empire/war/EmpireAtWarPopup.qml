import QtQuick

// What the members of an empire have done in a war, and their battles to watch again.
Item {
    id: root

    required property var vm // a StrongholdWarEmpireDetailPopupViewModel

    component Lists: Item { // as high as its list, within the screen
        property ScrollList list
        property string emptyText

        width: parent.width
        height: Math.min(list.count === 0 ? 110 : list.contentHeight, 400, root.height - 390)

        LoadNotice {
            visible: parent.list.count === 0
            loading: root.vm.Loading
            loadingText: "The heralds count…"
            emptyText: parent.emptyText
        }
    }
    component Attack: PriceTag { // grey while it is still to come
        property real part

        readonly property bool isOver: part >= 0

        icon: "crossed-swords"
        tint: isOver ? Theme.battle : Theme.idle
        text: isOver ? Adapters.FloatToExactPercentageString(part) : ""
        opacity: isOver ? 1 : 0.6
    }

    anchors.fill: parent

    Popup {
        visible: root.vm.IsActive
        name: root.vm.EmpireName
        onClosed: root.vm.OnCloseButtonPressed()

        Row {
            anchors.horizontalCenter: parent.horizontalCenter
            spacing: Theme.gap

            SpriteImage {
                width: 48
                height: 48
                by: "IntToEmpireSpritePicAdapter"
                value: root.vm.EmpireFlagId
            }
            GameText {
                anchors.verticalCenter: parent.verticalCenter
                strong: true
                text: "has destroyed " + Adapters.FloatToExactPercentageString(root.vm.TotalDestructionPercent / 5)
            }
        }
        Lists {
            list: members
            emptyText: "Nobody has attacked yet."

            ScrollList {
                id: members

                anchors.fill: parent
                page: root.vm.EmpireName
                model: root.vm.Participants
                delegate: ListRow {
                    required property var modelData

                    width: ListView.view.width
                    by: "IntToProfilePicSpriteAdapter"
                    value: modelData.Avatar
                    title: modelData.Username
                    details: [
                        Attack { part: modelData.FirstAttack },
                        Attack { part: modelData.SecondAttack }
                    ]

                    Title {
                        anchors.verticalCenter: parent.verticalCenter
                        font.pixelSize: Theme.normal
                        text: Adapters.IntToCondensedNumberString(modelData.TotalCrowns)
                    }
                    Medal {
                        anchors.verticalCenter: parent.verticalCenter
                        width: 30
                        height: 30
                        border.width: 0
                        icon: "crown"
                        tint: Theme.gold
                    }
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
            text: "Watch battles"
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

        ResyncTimer { vm: root.vm; property: "Now"; running: root.vm.IsReplayListActive }
        Lists {
            list: battles
            emptyText: "Those who have fought here are members no more."

            ScrollList {
                id: battles

                anchors.fill: parent
                model: root.vm.Replays
                delegate: ListRow {
                    required property int index
                    required property var modelData

                    width: ListView.view.width
                    by: "IntToProfilePicSpriteAdapter"
                    value: modelData.Avatar
                    title: modelData.Username
                    subtitle: "Stronghold " + modelData.BaseTier + " · " + Adapters.FloatToExactPercentageString(modelData.ContributedDestructionPercentage) + "\n" + Adapters.TimeSpanToLooseString(Math.max(1, root.vm.Now - modelData.EndedAt)) + " ago"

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
