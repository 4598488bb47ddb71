import QtQuick

View {
    id: view

    Sheet {
        title: "Empires"
        icon: "crown"
        tint: Theme.gold
        tab: tabs.current
        onClosed: view.vm.OnExitButtonPressed()

        Tabs {
            id: tabs

            width: parent.width
            tint: Theme.gold
            tabs: [{ text: "Join", icon: "entry-door" }, { text: "Create", icon: "flying-flag" }]
            current: view.vm.ShowJoinListRegion ? 0 : 1
            onChosen: index => index === 0 ? view.vm.OnJoinTabPressed() : view.vm.OnCreateTabPressed()
        }
        Item {
            anchors.fill: parent
            anchors.topMargin: tabs.height + Theme.gap

            EmpireEditDetailsView {
                visible: !view.vm.ShowJoinListRegion
                anchors.fill: parent
                vm: view.vm.EmpireEditDetailsViewModel
            }
            SearchLine {
                id: search

                visible: view.vm.ShowJoinListRegion
                width: parent.width
                placeholder: "Search for an empire"
                text: view.vm.InputSearchString
                onEdited: text => view.vm.InputSearchString = text
                onSearched: view.vm.OnSearchButtonPressed()
            }
            ScrollList {
                id: list

                visible: view.vm.ShowJoinListRegion
                anchors.fill: parent
                anchors.topMargin: search.height + Theme.gap
                model: view.vm.JoinableEmpireEntryList
                delegate: JoinableEmpireEntryListView { width: ListView.view.width }
            }
            LoadNotice {
                readonly property bool isNews: view.vm.ShowNoEmpiresFoundMessage || view.vm.ShowNoEmpireFoundInYourRegionMessage

                visible: view.vm.ShowJoinListRegion && (isNews || list.count === 0 && (isLoading || hasFailed))
                anchors.centerIn: list
                loading: isNews ? null : view.vm.Loading
                icon: "flying-flag"
                loadingText: "Asking around…"
                emptyText: view.vm.ShowNoEmpiresFoundMessage ? "No empire has this name." : view.vm.NoEmpireInRegionText
            }
        }
    }
}
