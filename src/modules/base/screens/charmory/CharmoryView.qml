import QtQuick

View {
    id: view

    component Line: Rectangle { color: Theme.paperShade; width: 6; height: 6; radius: 3 }

    Sheet {
        title: "Charmory"
        subtitle: "The outlaw trader has the books"
        by: "ParcelBuildingTypeToOwnSprite"
        value: "Lab"
        onClosed: view.vm.OnExitButtonPressed()

        LoadNotice {
            visible: view.vm.CharmTierEntries.count === 0
            loading: view.vm.Loading
            icon: "spell-book"
            emptyText: "There is nothing to learn yet."
        }
        ScrollList {
            anchors.fill: parent
            spacing: 0
            model: view.vm.CharmTierEntries
            delegate: Item {
                id: tier

                required property var row
                readonly property int count: row.Charms.count
                readonly property real gap: 70
                readonly property real reach: (104 + gap) / 2 // from the middle to a charm on either side
                readonly property real lead: row.CharmsAbove > 0 ? 34 : 6

                width: ListView.view.width
                height: lead + 144

                // From the charms above, which are one or two.
                Repeater {
                    model: tier.row.CharmsAbove
                    delegate: Line {
                        required property int index

                        x: tier.width / 2 - 3 + (tier.row.CharmsAbove > 1 ? (index * 2 - 1) * tier.reach : 0)
                        height: tier.count === tier.row.CharmsAbove ? tier.lead + 4 : tier.lead / 2 + 3
                    }
                }
                Line {
                    visible: tier.row.CharmsAbove > 0 && tier.count !== tier.row.CharmsAbove
                    x: tier.width / 2 - tier.reach - 3
                    y: tier.lead / 2 - 3
                    width: 2 * tier.reach + 6
                }
                Repeater {
                    model: tier.row.CharmsAbove > 0 && tier.count !== tier.row.CharmsAbove ? tier.count : 0
                    delegate: Line {
                        required property int index

                        x: tier.width / 2 - 3 + (tier.count > 1 ? (index * 2 - 1) * tier.reach : 0)
                        y: tier.lead / 2
                        height: tier.lead / 2 + 4
                    }
                }
                Row {
                    anchors.horizontalCenter: parent.horizontalCenter
                    y: tier.lead
                    spacing: tier.count > 2 ? 8 : tier.gap

                    Repeater {
                        model: tier.row.Charms
                        delegate: CharmEntry {
                            id: charm

                            required property var row

                            vm: row

                            Line { // where neither a price nor a time stands
                                z: -1
                                visible: tier.row.HasChild && !charm.isNoted
                                anchors.horizontalCenter: parent.horizontalCenter
                                y: 112
                                height: 36
                            }
                        }
                    }
                }
            }
        }
    }
}
