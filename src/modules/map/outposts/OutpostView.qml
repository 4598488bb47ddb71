import QtQuick

View {
    id: view

    readonly property bool hasOutpost: vm.SelectedOutpostTierLevel > 0
    readonly property color tint: picture.tint

    Countdown { id: end; vm: view.vm; running: view.isShown && view.hasOutpost }
    ResyncTimer { vm: view.vm; property: "CanCollect"; running: view.isShown && view.hasOutpost }

    Sheet {
        title: "Outposts"
        subtitle: "Raised with friends, full of treasure"
        icon: "tower-flag"
        tint: Theme.magic
        onClosed: view.vm.OnCloseButtonPressed()
        header: [
            Chip {
                anchors.verticalCenter: parent.verticalCenter
                width: 92
                icon: "eagle-emblem"
                text: view.vm.OutpostDonationPopup.OwnedTokenCount
            },
            Medal {
                anchors.verticalCenter: parent.verticalCenter
                width: 36
                height: 36
                icon: "help"
                tint: Theme.map

                Touch {
                    anchors.fill: parent
                    anchors.margins: -4
                    onTapped: view.vm.OnInfoButtonPressed()
                }
            }
        ]

        Row {
            id: slots

            width: parent.width
            spacing: 8

            Repeater {
                model: view.vm.Slots
                delegate: OutpostEntryView {
                    width: (slots.width - 3 * slots.spacing) / 4
                    chosenSlot: view.hasOutpost ? view.vm.SelectedSlot : 0
                }
            }
        }
        Column {
            visible: !view.hasOutpost
            anchors.centerIn: parent
            anchors.verticalCenterOffset: slots.height / 2
            width: parent.width
            spacing: Theme.gap

            Medal {
                anchors.horizontalCenter: parent.horizontalCenter
                width: 84
                height: 84
                icon: view.vm.IsLoading ? "hourglass" : "tower-flag"
                tint: Theme.map
            }
            GameText {
                width: parent.width
                horizontalAlignment: Text.AlignHCenter
                text: view.vm.IsLoading ? "Looking for the outpost…" : view.vm.IsPlayers ? "Plant a flag near you, give it tokens, and friends will help you fill its chests."
                                                                                        : "This outpost is gone."
            }
            SlabButton {
                visible: !view.vm.IsLoading
                anchors.horizontalCenter: parent.horizontalCenter
                width: 240
                height: 60
                text: "New outpost"
                onClicked: view.vm.OnClaimNewOutpostButtonPressed()
            }
        }
        Item {
            visible: view.hasOutpost
            anchors.fill: parent
            anchors.topMargin: slots.height + Theme.gap

            OutpostPicture {
                id: picture

                width: 108
                height: 108
                tier: view.vm.SelectedOutpostTierLevel
            }
            Column {
                x: 120
                width: parent.width - x
                height: picture.height
                topPadding: 6
                spacing: 0

                Title {
                    width: parent.width
                    elide: Text.ElideRight
                    font.pixelSize: 24
                    text: Texts.of("OutpostTierLevelEnum." + view.vm.SelectedOutpostTierLevel) + " outpost"
                }
                GameText {
                    width: parent.width
                    maximumLineCount: 1
                    elide: Text.ElideRight
                    opacity: 0.75
                    text: "Founded by " + view.vm.OwnerUserName
                }
                GameText {
                    width: parent.width
                    strong: true
                    text: end.isOver ? "Its time is over" : "Open for " + end.text
                }
            }
            OutpostFillBar {
                id: fill

                y: picture.height + 8
                width: parent.width
                vm: view.vm
            }
            Row {
                id: actions

                y: fill.y + fill.height + Theme.gap
                width: parent.width
                spacing: Theme.gap

                SlabButton {
                    visible: view.vm.CanCollect
                    width: parent.width
                    height: 60
                    wide: true
                    icon: "open-treasure-chest"
                    tint: Theme.build
                    text: "Collect"
                    onClicked: view.vm.OnCollectButtonPressed()
                }
                SlabButton {
                    visible: !view.vm.CanCollect
                    width: (parent.width - parent.spacing) / 2
                    height: 60
                    wide: true
                    icon: "eagle-emblem"
                    text: "Give tokens"
                    usable: view.vm.DonateActive && !end.isOver
                    onClicked: view.vm.OnDonateButtonPressed()
                    onRefused: view.vm.OnDonateButtonPressed()
                }
                SlabButton {
                    visible: !view.vm.CanCollect
                    width: (parent.width - parent.spacing) / 2
                    height: 60
                    wide: true
                    icon: "three-friends"
                    tint: Theme.map
                    text: "Ask friends"
                    onClicked: view.vm.OnAskFriendsButtonPressed()
                }
            }
            GameText {
                visible: view.vm.OutpostDonatorDetailsList.count === 0
                y: actions.y + actions.height + 24
                width: parent.width
                horizontalAlignment: Text.AlignHCenter
                opacity: 0.75
                text: "Nobody has given a token yet. Be the first!"
            }
            ScrollList {
                anchors.fill: parent
                anchors.topMargin: actions.y + actions.height + Theme.gap
                model: view.vm.OutpostDonatorDetailsList
                delegate: ListRow {
                    required property var row
                    required property int index

                    width: ListView.view.width
                    implicitHeight: 54
                    icon: index < 3 ? "ribbon-medal" : "person"
                    tint: [Theme.gold, Theme.stone, Theme.wood][index] || Theme.map
                    title: row.UserName

                    PriceTag {
                        icon: "eagle-emblem"
                        text: row.TotalContribution
                    }
                }
            }
        }
    }
    Views { anchors.fill: parent; viewModels: view.vm.OutpostDonationPopup.IsActive ? [view.vm.OutpostDonationPopup] : [] }
    Views { anchors.fill: parent; viewModels: view.vm.OutpostNoTokensPopup.IsActive ? [view.vm.OutpostNoTokensPopup] : [] }
    Views { anchors.fill: parent; viewModels: view.vm.OutpostTypeSelectPopup.IsActive ? [view.vm.OutpostTypeSelectPopup] : [] }
}
