import QtQuick

// Every shared view in every state, for those who build screens.
Rectangle {
    id: root

    property int page: 0

    implicitWidth: 540
    implicitHeight: 960
    color: Theme.sky

    Flickable {
        visible: root.page === 0
        anchors.fill: parent
        contentHeight: column.height + 2 * Theme.margin

        Column {
            id: column

            x: Theme.margin
            y: Theme.margin
            width: parent.width - 2 * Theme.margin
            spacing: Theme.margin

            Row {
                id: chips

                readonly property real one: (column.width - 3 * Theme.gap) / 4

                spacing: Theme.gap

                Chip { width: chips.one; icon: "two-coins"; text: "12.4k"; fill: 0.62 }
                Chip { width: chips.one; icon: "log"; text: "8,250"; tint: Theme.wood; fill: 0.45 }
                Chip { width: chips.one; icon: "stone-block"; text: "3,900"; tint: Theme.stone; fill: 0 }
                Chip { width: chips.one; icon: "rune-stone"; text: "145"; tint: Theme.runes; fill: 1 }
            }
            Row {
                spacing: (column.width - 5 * 84) / 4

                SlabButton { text: "World"; icon: "treasure-map"; tint: Theme.map }
                SlabButton { text: "Army"; icon: "barracks-tent"; tint: "#e8543d"; badge: 3 }
                SlabButton { text: "Battle"; icon: "crossed-swords"; tint: Theme.battle }
                SlabButton { text: "Shop"; icon: "open-treasure-chest"; tint: Theme.magic; badge: 120 }
                SlabButton { text: "Build"; icon: "hammer-drop"; tint: Theme.build; usable: false }
            }
            Row {
                spacing: Theme.gap

                SlabButton { text: "Upgrade" }
                SlabButton { text: "Buy"; wide: true; icon: "two-coins"; tint: Theme.build }
                SlabButton { text: "Not now"; tint: Theme.idle }
            }
            TimerCard { anchors.horizontalCenter: parent.horizontalCenter; text: "Barracks ready in 4m 12s"; value: 0.65 }
            Tabs {
                width: parent.width
                tabs: [{ text: "Army", icon: "barracks-tent" }, { text: "Town", badge: 2 }, { text: "Walls" }]
                onChosen: index => current = index
            }
            Row {
                spacing: Theme.gap

                RewardCard { icon: "two-coins"; amount: "×500"; text: "Gold" }
                RewardCard { icon: "rune-stone"; amount: "×3"; text: "Runes of the old kingdom"; tint: Theme.runes; chosen: true }
                RewardCard { icon: "crown"; text: "Great hall 8"; locked: true }
            }
            Panel {
                width: parent.width
                height: 214

                Column {
                    width: parent.width
                    spacing: 6

                    ListRow {
                        width: parent.width
                        icon: "castle"
                        title: "Hollow Hill"
                        subtitle: "Great hall 7, two hours away"
                        PriceTag { text: "1,200" }
                    }
                    ListRow {
                        width: parent.width
                        icon: "hammer-drop"
                        tint: Theme.build
                        title: "<b>A name that is far too long to fit</b>"
                        subtitle: "What players wrote is shown as it is"
                        chosen: true
                        PriceTag { text: "9,999k"; affordable: false }
                    }
                    Row {
                        spacing: Theme.gap

                        InputField { width: 260; placeholder: "Write something nice" }
                        Toggle { anchors.verticalCenter: parent.verticalCenter; on: true; onToggled: value => on = value }
                        Toggle { anchors.verticalCenter: parent.verticalCenter; onToggled: value => on = value }
                    }
                }
            }
        }
    }
    Popup {
        visible: root.page === 1
        title: "Not enough gold"
        icon: "two-coins"
        tint: Theme.gold
        onClosed: root.page = 0

        GameText {
            width: parent.width
            horizontalAlignment: Text.AlignHCenter
            text: "You need 300 more gold to build this house. Collect taxes, or ask your citizens nicely."
        }
        Row {
            anchors.horizontalCenter: parent.horizontalCenter
            spacing: Theme.gap

            SlabButton { text: "Later"; tint: Theme.idle }
            SlabButton { text: "Collect" }
        }
    }
    Sheet {
        visible: root.page === 2
        title: "Build"
        subtitle: "Two builders are free"
        icon: "hammer-drop"
        tint: Theme.build
        onClosed: root.page = 0

        Tabs { id: tabs; width: parent.width; tabs: [{ text: "Army" }, { text: "Town" }, { text: "Walls" }]; tint: Theme.build }
        ListView {
            anchors.fill: parent
            anchors.topMargin: tabs.height + Theme.gap
            clip: true
            spacing: 8
            model: 30
            delegate: ListRow {
                required property int index

                width: ListView.view.width
                icon: "castle"
                title: "House " + (index + 1)
                subtitle: "A home for three citizens"
                PriceTag { text: 100 * (index + 1); affordable: index < 4 }
            }
        }
    }
}
