import QtQuick

View {
    id: view

    Sheet {
        title: "Empires"
        icon: "crown"
        tint: Theme.gold
        onClosed: view.vm.OnExitButtonPressed()

        Tabs {
            id: tabs

            width: parent.width
            tint: Theme.gold
            tabs: [{ text: "Join", icon: "entry-door" }, { text: "Found", icon: "flying-flag" }]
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
                placeholder: "Search for an Empire"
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
            Column {
                visible: view.vm.ShowJoinListRegion && message.text !== ""
                anchors.centerIn: list
                width: parent.width
                spacing: Theme.gap

                Medal {
                    anchors.horizontalCenter: parent.horizontalCenter
                    width: 84
                    height: 84
                    icon: "flying-flag"
                    tint: Theme.gold
                }
                GameText {
                    id: message

                    width: parent.width
                    horizontalAlignment: Text.AlignHCenter
                    text: view.vm.ShowNoEmpiresFoundMessage ? "No Empire has this name."
                        : view.vm.ShowNoEmpireFoundInYourRegionMessage ? view.vm.NoEmpireInRegionText
                        : view.vm.SetUpLoading && list.count === 0 ? "Asking around…" : ""
                }
            }
        }
    }
}
