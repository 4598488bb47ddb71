import QtQuick

View {
    id: view

    Sheet {
        title: Texts.of("BuildButton")
        icon: "hammer-drop"
        tint: Theme.build
        least: 2000 // as high as can be, whichever tab is open: the tabs stay under the finger
        closable: !view.vm.IsGuided
        onClosed: view.vm.OnExitButtonPressed()

        Tabs {
            id: tabs

            width: parent.width
            tint: Theme.build
            tabs: [{ text: "Defense", icon: "shield" }, { text: "Resource", icon: "wood-pile" }, { text: "Base", icon: "house" }]
                .map((tab, index) => Object.assign(tab, { alert: Theme.rowsOf(view.vm.TabAlertIcons)[index] }))
            current: view.vm.ActiveTabIndex
            onChosen: index => view.vm.OnTabPressed(index)
        }
        ScrollList {
            anchors.fill: parent
            anchors.topMargin: tabs.height + Theme.gap
            model: view.vm.ListEntries
            page: tabs.current
            returns: true
            delegate: BuildListEntryView { width: ListView.view.width }
        }
    }
}
