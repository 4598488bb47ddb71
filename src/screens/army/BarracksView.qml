import QtQuick

View {
    id: view

    // Where a card lies in the lists, which scroll to it.
    function placeOf(card) {
        for (const entry of Array.from(recruits.children).concat(Array.from(spells.children))) {
            if (!entry.visible || entry.value !== card) continue;
            const y = entry.mapToItem(pages, 0, 0).y;
            page.contentY = Math.max(0, Math.min(y - (page.height - entry.height) / 2, page.contentHeight - page.height));
            return entry;
        }
        return null;
    }

    readonly property var queue: vm.BarracksRecruitingQueueViewModel

    Sheet {
        title: "Barracks"
        subtitle: "Army " + view.vm.ArmyBarText
        by: "ParcelBuildingTypeToOwnSprite"
        value: "Barrack"
        tint: Theme.battle
        tab: tabs.current
        closeAlert: view.vm.BarracksExitButtonAlertIcon
        onClosed: view.vm.OnExitButtonPressed()
        footer: Item {
            width: parent.width
            height: view.queue.TroopCount > 0 ? 92 : 36

            Rectangle {
                width: parent.width
                height: 2
                radius: 1
                color: Theme.paperShade
            }
            Views {
                anchors.fill: parent
                anchors.topMargin: 4
                anchors.rightMargin: finish.visible ? finish.width + Theme.gap : 0
                viewModels: [view.queue]
            }
            SlabButton {
                id: finish

                visible: view.vm.ShouldShowRuneButton
                anchors.right: parent.right
                y: 6
                width: 104
                height: 84
                wide: true
                tint: Theme.runes
                text: view.queue.TotalWaitTimeText || "Finish"
                onClicked: view.vm.OnSpeedUpButtonClicked()
                price: PriceTag {
                    readonly property bool isFree: view.vm.RuneCost === 0

                    icon: isFree ? "present" : "rune-stone"
                    tint: isFree ? Theme.go : Theme.runes
                    text: isFree ? Theme.quiet(Texts.of("Free")) : Adapters.IntToCondensedNumberString(view.vm.RuneCost)
                }

                AlertIconView { vm: view.vm.RuneRecruitButtonAlertIcon; anchors.right: parent.right }
            }
        }

        Tabs {
            id: tabs

            width: parent.width
            tint: Theme.battle
            tabs: [
                { text: "Recruit", icon: "crossed-swords" },
                { text: view.vm.ArmyTabText, icon: "meeple-group", locked: view.vm.IsGuided },
                { text: "Fallen", icon: "broken-shield", locked: view.vm.IsGuided }
            ]
            current: view.vm.ActiveTabIndex
            onChosen: index => {
                [view.vm.RecruitTabPressed, view.vm.ArmyTabPressed, view.vm.FormationsTabPressed][index]();
                page.contentY = 0;
            }
        }
        Item { id: armyTab; anchors.centerIn: tabs }
        Flickable {
            id: page

            anchors.fill: parent
            anchors.topMargin: tabs.height + Theme.gap
            clip: true
            contentHeight: pages.height

            ScrollFade { of: page }
            Column {
                id: pages

                width: parent.width
                spacing: Theme.gap

                GameText {
                    visible: view.vm.ActiveTabIndex === 0 && !view.vm.IsKnown
                    width: parent.width
                    topPadding: 40
                    horizontalAlignment: Text.AlignHCenter
                    text: Texts.of("Loading")
                }
                CardGrid {
                    id: recruits

                    visible: view.vm.ActiveTabIndex === 0
                    Repeater {
                        model: view.vm.RecruitListEntries
                        delegate: RecruitListEntryView { width: recruits.side }
                    }
                }
                Title {
                    visible: spells.visible && view.vm.IsKnown
                    text: "Spells"
                }
                CardGrid {
                    id: spells

                    visible: view.vm.ActiveTabIndex === 0
                    Repeater {
                        model: view.vm.SpellRecruitListEntries
                        delegate: SpellRecruitListEntryView {
                            width: spells.side
                            onTaken: flight.fly(this)
                        }
                    }
                }
                CardGrid {
                    id: army

                    visible: view.vm.ActiveTabIndex === 1
                    Repeater {
                        model: view.vm.ArmyListEntries
                        delegate: ArmyListEntryView { width: army.side }
                    }
                    Repeater {
                        model: view.vm.EquippedSpellEntries
                        delegate: EquippedSpellEntryView { width: army.side }
                    }
                }
                GameText {
                    visible: view.vm.ActiveTabIndex === 1 && view.vm.ArmyListEntries.count + view.vm.EquippedSpellEntries.count === 0
                    width: parent.width
                    topPadding: 40
                    horizontalAlignment: Text.AlignHCenter
                    text: view.vm.IsArmyKnown ? "Nobody is ready to fight yet." : Texts.of("Loading")
                }
                FallenArmyPage {
                    visible: view.vm.ActiveTabIndex === 2
                    width: parent.width
                    vm: view.vm
                }
            }
        }
    }
    Popup {
        visible: view.vm.IsFallenTroopsPopupVisible
        icon: "broken-shield"
        tint: Theme.battle
        title: "Recruit your fallen army?"
        onClosed: view.vm.OnRecruitFallenTroopsExitButtonPressed()

        SlabButton {
            width: parent.width
            wide: true
            text: "Recruit"
            usable: view.vm.CanAffordFormation
            onClicked: view.vm.OnRecruitFallenTroopsButtonPressed()
            onRefused: view.vm.OnRecruitFallenTroopsButtonPressed()
            price: PriceTag {
                text: Adapters.IntToNumberString(view.vm.RecruitFallenTroopsCost)
                affordable: view.vm.CanAffordFormation
            }
        }
    }
    ResourceFlight { // a spell joins the army
        id: flight

        function fly(card) {
            const place = card.mapToItem(view, card.width / 2, card.height / 3);
            x = place.x;
            y = place.y;
            resourceType = card.value;
            fromTo(armyTab, 4);
        }
    }
    NewCardView { vm: view.vm; placeOf: view.placeOf; waits: !view.hasArrived }
}
