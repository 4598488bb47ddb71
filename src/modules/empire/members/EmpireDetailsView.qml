import QtQuick

View {
    id: view

    // A fact about the empire: an icon, and what it says.
    component Fact: Row {
        property alias icon: medal.icon
        property alias tint: medal.tint
        property alias text: label.text

        visible: text !== ""
        spacing: 6

        Medal { id: medal; width: 24; height: 24; border.width: 0 }
        GameText {
            id: label

            anchors.verticalCenter: parent.verticalCenter
            width: Math.min(implicitWidth, facts.width - 30)
            elide: Text.ElideRight
            maximumLineCount: 1
            font.pixelSize: 15
        }
    }

    Sheet {
        title: view.vm.IsEditingEmpire ? "Change your empire" : ""
        name: view.vm.IsEditingEmpire ? "" : view.vm.EmpireName
        icon: "crown"
        tint: Theme.gold
        tab: tabs.current
        onClosed: view.vm.IsEditingEmpire ? view.vm.OnEmpireEditCloseButtonClicked() : view.vm.OnExitPressed()
        header: SlabButton {
            visible: view.vm.CanEdit && !view.vm.IsEditingEmpire
            width: visible ? 56 : 0
            height: 48
            wide: true
            icon: "pencil"
            tint: Theme.map
            onClicked: view.vm.OnEditButtonClicked()
        }

        EmpireEditDetailsView {
            visible: view.vm.IsEditingEmpire
            anchors.fill: parent
            vm: view.vm.EmpireEditDetailsViewModel
        }
        LoadNotice {
            visible: view.vm.EmpireName === ""
            loading: view.vm.Loading
            icon: "crown"
            loadingText: "Sending a rider to them…"
        }
        Item {
            id: page

            readonly property ScrollList list: view.vm.ShowPendingListRegion ? asking : all

            visible: view.vm.EmpireName !== "" && !view.vm.IsEditingEmpire
            anchors.fill: parent

            ScrollList {
                id: all

                visible: !view.vm.ShowPendingListRegion
                anchors.fill: parent
                lead: head.height
                page: view.vm.EmpireName
                model: view.vm.EmpireMemberCards
                delegate: EmpireMemberCardView { width: ListView.view.width }
            }
            ScrollList {
                id: asking

                visible: view.vm.ShowPendingListRegion
                anchors.fill: parent
                lead: head.height
                model: view.vm.EmpireRequestingMembers
                delegate: EmpireRequestingMemberEntryView { width: ListView.view.width }
                footer: Column { // few: members invite them one by one
                    topPadding: asking.count > 0 ? spacing : 0
                    spacing: asking.spacing

                    Repeater {
                        model: view.vm.EmpireInvitedMembers
                        delegate: EmpireInvitedMemberEntryView { width: asking.width }
                    }
                }
            }
            Item {
                anchors.fill: parent
                anchors.topMargin: head.height

                LoadNotice {
                    visible: view.vm.ShowPendingListRegion && view.vm.EmpireRequestingMembers.count + view.vm.EmpireInvitedMembers.count === 0
                    emptyText: "Nobody is waiting at your gates."
                }
            }
            // Scrolls away with the page, so that there is room to read.
            Column {
                id: head

                parent: page.list.headerItem
                width: page.width
                bottomPadding: Theme.gap
                spacing: Theme.gap

                Rectangle {
                    width: parent.width
                    height: 132
                    radius: 16
                    color: "white"
                    border.color: Theme.paperShade
                    border.width: 2

                    SpriteImage {
                        x: 12
                        anchors.verticalCenter: parent.verticalCenter
                        width: 96
                        height: 96
                        by: "IntToEmpireSpritePicAdapter"
                        value: view.vm.SelectedFlag
                    }
                    Column {
                        id: facts

                        x: 120
                        width: parent.width - x - 12
                        anchors.verticalCenter: parent.verticalCenter
                        spacing: 3

                        Fact { icon: "crown"; tint: Theme.gold; text: Adapters.IntToNumberString(view.vm.TotalCrowns) + " crowns" }
                        Fact { icon: "world"; tint: Theme.map; text: view.vm.Region }
                        Fact { icon: "castle"; tint: Theme.stone; text: view.vm.MinimumGreatHallLevel > 0 ? "From Great Hall " + view.vm.MinimumGreatHallLevel : "" }
                        Fact { icon: "entry-door"; tint: Theme.go; text: view.vm.EmpireInviteType > 0 ? Texts.of("Empire.CreateInviteTypeEntries." + view.vm.EmpireInviteType) : "" }
                    }
                }
                SlabButton {
                    readonly property bool isWayOut: view.vm.EmpireJoinButtonText === "Leave" || view.vm.EmpireJoinButtonText === "Pending"

                    visible: view.vm.ShowJoinButton
                    anchors.horizontalCenter: parent.horizontalCenter
                    width: Math.min(parent.width, 280)
                    wide: true
                    usable: !view.vm.SetUpLoading && !view.vm.IsSending && view.vm.CanJoin
                    icon: isWayOut ? (text === "Leave" ? "exit-door" : "hourglass") : "entry-door"
                    tint: text === "Leave" ? Theme.battle : isWayOut ? Theme.build : Theme.go
                    text: view.vm.EmpireJoinButtonText
                    onClicked: view.vm.OnJoinButtonPressed()
                    onRefused: view.vm.TellWhyNotToJoin()
                }
                Tabs {
                    id: tabs

                    readonly property string members: view.vm.MemberTabText || "MEMBERS"

                    visible: view.vm.ShowPendingTab // one part alone is no choice
                    width: parent.width
                    height: 46
                    tint: Theme.gold
                    tabs: [{ text: members }, { text: "PENDING", badge: view.vm.EmpirePendingTabAlertIcon.ActiveAlerts }]
                    current: view.vm.ShowPendingListRegion ? 1 : 0
                    onChosen: index => index === 1 ? view.vm.OnPendingPressed() : view.vm.OnMembersTabPressed()
                }
                CalmTitle {
                    visible: !tabs.visible
                    font.pixelSize: 18
                    label: tabs.members
                }
            }
        }
    }
}
