import QtQuick

View {
    id: root

    readonly property real side: Math.max(Theme.margin, (width - 640) / 2)

    Image {
        anchors.fill: parent
        fillMode: Image.PreserveAspectCrop
        source: "qrc:/pictures/welcome.jpg"
    }

    component Page: Flickable {
        property int index: 0
        default property alias content: column.data

        visible: root.vm.Page === index
        anchors.fill: parent
        anchors.bottomMargin: 112
        contentHeight: column.height + 2 * Theme.margin

        Column {
            id: column

            x: root.side
            y: Theme.margin
            width: parent.width - 2 * x
            spacing: Theme.margin
        }
    }

    SafeZone {
        Page {
            Row {
                id: chips

                readonly property real one: (width - 3 * Theme.gap) / 4

                width: parent.width
                spacing: Theme.gap

                Chip { id: gold; width: chips.one; icon: "two-coins"; text: Adapters.IntToScalarString(12400); fill: 0.62; onClicked: coins.fromTo(medal, 6) }
                Chip { width: chips.one; icon: "log"; text: "8,250"; tint: Theme.wood; fill: 0.45 }
                Chip { width: chips.one; icon: "stone-block"; text: "3,900"; tint: Theme.stone; fill: 0 }
                Chip { width: chips.one; icon: "rune-stone"; text: "145"; tint: Theme.runes; fill: 1 }
            }
            TimerCard { anchors.horizontalCenter: parent.horizontalCenter; text: "Barracks ready in " + Adapters.TimeSpanToFriendlyString(252); value: 0.65 }
            Row {
                anchors.horizontalCenter: parent.horizontalCenter
                spacing: Theme.gap

                SlabButton { text: Texts.of("Collect"); onClicked: coins.fromTo(gold.medal, 6) }
                SlabButton { text: "1,200"; wide: true; icon: "two-coins"; tint: Theme.build }
                SlabButton { text: Texts.of("Cancel"); tint: Theme.battle }
            }
            Row {
                anchors.horizontalCenter: parent.horizontalCenter
                spacing: Theme.gap

                SlabButton { text: Texts.of("WorldButton"); icon: "treasure-map"; tint: Theme.map; badge: 3 }
                SlabButton { text: Texts.of("BuildButton"); icon: "hammer-drop"; tint: Theme.build; badge: 120 }
                SlabButton { text: Texts.of("BattleButton"); icon: "crossed-swords"; usable: false }
            }
            Tabs {
                width: parent.width
                tabs: [{ text: "Army", icon: "barracks-tent" }, { text: "Town", badge: 2 }, { text: "Walls", locked: true }]
                onChosen: index => current = index
            }
            CardFlow {
                id: cards

                RewardCard { width: cards.side; by: "ItemToResourceSprite"; value: "Gold"; amount: "×500"; text: "Gold" }
                RewardCard { width: cards.side; by: "ItemToResourceSprite"; value: "Rune"; amount: "×3"; text: "Runes of the old kingdom"; tint: Theme.runes; chosen: true }
                RewardCard { width: cards.side; by: "ItemToResourceSprite"; value: "PetAlpha"; text: "Great Hall 8"; locked: true }
            }
            ResourceFlight { id: coins; anchors.horizontalCenter: parent.horizontalCenter }
        }
        Page {
            index: 1

            Panel {
                width: parent.width
                height: rows.height + 2 * padding

                Column {
                    id: rows

                    width: parent.width
                    spacing: 8

                    ListRow {
                        width: parent.width
                        by: "KeyValueToParcelBuildingSprite"
                        value: ["CenterTower", 7]
                        title: Texts.of("CenterTower")
                        subtitle: Texts.of("CenterTower.BlurbDescription")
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
                    SwipeRow {
                        width: parent.width

                        ListRow {
                            width: parent.width
                            icon: "envelope"
                            tint: Theme.map
                            title: "A letter"
                            subtitle: Texts.of("Inbox.DefaultMessage.SwipeToDismiss")
                        }
                    }
                    Row {
                        spacing: Theme.gap

                        InputField { width: rows.width - 2 * (72 + Theme.gap); placeholder: Texts.of("FriendsList.Popup.SearchTab.SearchPlaceholder"); wordsOnly: true }
                        Toggle { anchors.verticalCenter: parent.verticalCenter; on: true; onToggled: value => on = value }
                        Toggle { anchors.verticalCenter: parent.verticalCenter; onToggled: value => on = value }
                    }
                    ProgressBar { width: parent.width; value: 0.4 }
                    DetailRow { width: parent.width; by: "StatTypeEnumToSprite"; value: "HitPoints"; text: "Hit Points: 300+100"; ProgressBar { width: parent.width; value: 0.3 } }
                    MovingSlider { width: parent.width; value: 0.5 }
                    MarkupText { width: parent.width; markup: Texts.of("CostRunes"); args: ["<b>25</b>"] }
                }
            }
            Panel {
                width: parent.width
                height: pictures.height + 2 * padding

                Grid {
                    id: pictures

                    readonly property real size: (width - 5 * Theme.gap) / 6

                    width: parent.width
                    columns: 6
                    spacing: Theme.gap

                    Repeater {
                        model: [["KeyValueToParcelBuildingSprite", ["House", 1]], ["KeyValueToParcelBuildingSprite", ["Turret", 5]],
                            ["TroopTypeEnumToPortraitSprite", "Archer"], ["TroopTypeEnumToPortraitSprite", "None"],
                            ["IntToEmpireSpritePicAdapter", 1], ["IntToProfilePicSpriteAdapter", 3]]

                        SpriteImage { required property var modelData; width: pictures.size; height: width; by: modelData[0]; value: modelData[1] }
                    }
                    SpriteImage { width: pictures.size; height: width; by: "KeyValueToParcelBuildingSprite"; value: ["House", 1]; gray: true }
                    SpriteImage { width: pictures.size; height: width; by: "KeyValueToParcelBuildingSprite"; value: ["House", 1]; outline: 4 }
                    SpriteImage { width: pictures.size; height: width; by: "TroopTypeEnumToPortraitSprite"; value: "Archer"; gray: true }
                    Medal { width: pictures.size; height: width; icon: "crown" }
                    Medal { width: pictures.size; height: width; icon: "crown"; round: false }
                    CloseButton {}
                }
            }
        }
        Row {
            visible: root.vm.Page < 2
            anchors.horizontalCenter: parent.horizontalCenter
            anchors.bottom: parent.bottom
            anchors.bottomMargin: Theme.margin
            spacing: (Math.min(root.width, 640) - 2 * Theme.margin - 4 * 84) / 3

            SlabButton { text: "Bars"; icon: "two-coins"; tint: Theme.map; onClicked: root.vm.Page = 0 }
            SlabButton { text: "Rows"; icon: "scroll-unfurled"; tint: Theme.build; onClicked: root.vm.Page = 1 }
            SlabButton { text: "Pop-up"; icon: "chat-bubble"; tint: Theme.magic; onClicked: root.vm.Page = 2 }
            SlabButton { text: "Sheet"; icon: "backpack"; tint: Theme.battle; onClicked: root.vm.Page = 3 }
        }    }
    Popup {
        visible: root.vm.Page === 2
        title: Texts.of("NotEnoughResource", [Texts.of("Gold")])
        icon: "two-coins"
        tint: Theme.gold
        onClosed: root.vm.Page = 0

        GameText {
            width: parent.width
            horizontalAlignment: Text.AlignHCenter
            text: Texts.of("NotEnoughGoldToScout", [300])
        }
        Row {
            anchors.horizontalCenter: parent.horizontalCenter
            spacing: Theme.gap

            SlabButton { text: Texts.of("Later"); tint: Theme.map }
            SlabButton { text: Texts.of("Collect") }
        }
    }
    Sheet {
        visible: root.vm.Page === 3
        title: Texts.of("BuildButton")
        subtitle: "Two builders are free"
        icon: "hammer-drop"
        tint: Theme.build
        onClosed: root.vm.Page = 0

        Tabs { id: tabs; width: parent.width; tabs: [{ text: "Army" }, { text: "Town" }, { text: "Walls" }]; tint: Theme.build; onChosen: index => current = index }
        ScrollList {
            id: houses

            anchors.fill: parent
            anchors.topMargin: tabs.height + Theme.gap
            property int rows: 40

            model: rows
            page: tabs.current
            hasMore: rows < 1000
            onMore: grow.start()
            delegate: ListRow {
                required property int index

                width: ListView.view.width
                by: "KeyValueToParcelBuildingSprite"
                value: ["House", index + 1]
                title: Texts.of("House") + " " + (index + 1)
                subtitle: Texts.of("House.BlurbDescription")
                PriceTag { text: Adapters.IntToCondensedNumberString(100 * (index + 1)); affordable: index < 4 }
            }

            Timer { id: grow; interval: 500; onTriggered: houses.rows += 40 }
        }
    }
}
