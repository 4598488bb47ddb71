import QtQuick

View {
    id: view

    Sheet {
        title: Texts.of("BuildButton")
        icon: "hammer-drop"
        tint: Theme.build
        onClosed: view.vm.OnExitButtonPressed()

        Tabs {
            id: tabs

            width: parent.width
            tint: Theme.build
            tabs: [{ text: "Defense", icon: "shield" }, { text: "Resource", icon: "wood-pile" }, { text: "Base", icon: "house" }]
            current: view.vm.ActiveTabIndex
            onChosen: index => view.vm.OnTabPressed(index)
        }
        ScrollList {
            anchors.fill: parent
            anchors.topMargin: tabs.height + Theme.gap
            model: view.vm.ListEntries
            delegate: BuildListEntryView { width: ListView.view.width }
        }
        Repeater {
            model: view.vm.TabAlertIcons
            delegate: AlertIconView {
                required property int index
                readonly property real step: (tabs.width + tabs.spacing) / 3

                // An arrow covers neither the title above the first tab nor the cross above the last one.
                x: hasArrow ? (index === 0 ? 0.84 : index + 0.5) * step - width / 2 : (index + 1) * step - tabs.spacing - width * 0.7
                y: -8
            }
        }
    }
}
