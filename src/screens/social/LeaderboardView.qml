import QtQuick

View {
    id: view

    readonly property bool isContest: vm.ActiveTabIndex === 2

    component Board: ScrollList {
        anchors.fill: parent
        anchors.topMargin: contest.visible ? contest.height + Theme.gap : 0
    }

    Sheet {
        title: Texts.of("Leaderboards")
        icon: "podium"
        tint: Theme.build
        tab: tabs.current
        onClosed: view.vm.OnExitButtonPressed()

        Tabs {
            id: tabs

            readonly property var all: [
                { text: "Players", icon: "crown" },
                { text: Texts.of("Leaderboards.Empires.Title"), icon: "flying-flag" },
                { text: view.vm.IsTerritoryWar ? "War" : "Season", icon: "trophy" }
            ]

            width: parent.width
            tint: Theme.build
            tabs: view.vm.SeasonalContestActive ? all : all.slice(0, 2)
            current: view.vm.ActiveTabIndex
            onChosen: index => view.vm.OnTabPressed(index)
        }
        Item {
            anchors.fill: parent
            anchors.topMargin: tabs.height + Theme.gap

            Rectangle {
                id: contest

                visible: view.isContest
                width: parent.width
                height: 68
                radius: 14
                color: Theme.pale(Theme.gold)

                GameText {
                    x: 14
                    width: more.x - x - 10
                    anchors.verticalCenter: parent.verticalCenter
                    strong: true
                    lineHeight: 0.85
                    text: view.vm.IsTerritoryWar ? Texts.of("Seasonal.SEASONAL_CONTEST_TERRITORY_WARS.Description") : view.vm.SeasonalSubText
                    maximumLineCount: 3
                    elide: Text.ElideRight
                    font.pixelSize: 15
                }
                SlabButton {
                    id: more

                    anchors.right: parent.right
                    anchors.rightMargin: 10
                    anchors.verticalCenter: parent.verticalCenter
                    width: 92
                    height: 48
                    wide: true
                    tint: Theme.map
                    text: "More"
                    onClicked: view.vm.OnLearnMoreButtonPressed()
                }
            }
            LoadNotice {
                visible: ![players, empires, season, war].some(board => board.visible && board.count > 0)
                anchors.centerIn: players
                icon: "podium"
                loading: view.vm.Loading
                emptyText: Texts.of("Leaderboards.None")
            }
            Board {
                id: players

                visible: view.vm.ActiveTabIndex === 0
                model: view.vm.TopCrownEntries
                delegate: LeaderboardEntryView { width: ListView.view.width }
            }
            Board {
                id: empires

                visible: view.vm.ActiveTabIndex === 1
                model: view.vm.TopEmpireEntries
                delegate: EmpireLeaderboardEntryView { width: ListView.view.width }
            }
            Board {
                id: season

                visible: view.isContest && !view.vm.IsTerritoryWar
                model: view.vm.TopSeasonalEntries
                delegate: SeasonalLeaderboardEntryView { width: ListView.view.width }
            }
            Board {
                id: war

                visible: view.isContest && view.vm.IsTerritoryWar
                model: view.vm.TopTerritoryWarsEntries
                delegate: TerritoryWarsLeaderboardEntryView { width: ListView.view.width }
            }
        }
    }
}
