import QtQuick

View {
    id: view

    Sheet {
        title: "Training Ground"
        subtitle: "Cards lead troops to their next level"
        by: "ParcelBuildingTypeToOwnSprite"
        value: "TrainingGround"
        tint: Theme.battle
        tab: tabs.current
        onClosed: view.vm.OnExitButtonPressed()

        Tabs {
            id: tabs

            width: parent.width
            tint: Theme.battle
            tabs: [{ text: "Melee", icon: "broadsword" }, { text: "All", icon: "crossed-swords" }, { text: "Ranged", icon: "bow-arrow" }]
            current: view.vm.ActiveTabIndex
            onChosen: index => {
                [view.vm.MeleeTabPressed, view.vm.AllTroopsTabPressed, view.vm.RangedTabPressed][index]();
                page.contentY = 0;
            }
        }
        GameText {
            visible: view.vm.ListEntries.count === 0
            anchors.centerIn: parent
            anchors.verticalCenterOffset: (tabs.height + Theme.gap) / 2
            width: parent.width
            horizontalAlignment: Text.AlignHCenter
            text: view.vm.IsKnown ? "No troops here yet. Chests on the map hold their cards." : Texts.of("Loading")
        }
        Flickable {
            id: page

            anchors.fill: parent
            anchors.topMargin: tabs.height + Theme.gap
            clip: true
            contentHeight: cards.height

            ScrollFade { of: page }
            CardGrid {
                id: cards

                Repeater {
                    model: view.vm.ListEntries
                    delegate: TrainingListEntryView { width: cards.side }
                }
            }
        }
    }
}
