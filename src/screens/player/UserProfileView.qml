import QtQuick

View {
    id: view

    component Fact: Row {
        property alias icon: medal.icon
        property alias tint: medal.tint
        property alias text: label.text

        spacing: 5

        Medal {
            id: medal

            width: 28
            height: 28
            border.width: 0
        }
        GameText {
            id: label

            anchors.verticalCenter: parent.verticalCenter
            strong: true
        }
    }
    component Way: SlabButton {
        width: (parent.width - 3 * parent.spacing) / 4
        height: 84
        tint: Theme.map
    }

    function _count(alert) {
        return alert.IsActive ? Math.max(1, alert.ActiveAlerts) : 0;
    }

    Sheet {
        title: Texts.of("UserProfile.Title")
        icon: "crown"
        least: 2000 // as high as can be, whichever tab is open
        closeAlert: view.vm.ExitButtonAlertIcon
        onClosed: view.vm.OnExitButtonPressed()

        Item {
            id: pages

            readonly property Item list: [quests, friends.list, inbox.list][tabs.current] || quests
            readonly property real lead: head.height + bar.height

            function open(index) {
                const scrolled = Math.min(list.scrolled, head.height);
                [view.vm.OnRewardsTabPressed, view.vm.OnFriendsTabPressed, view.vm.OnInboxTabPressed][index]();
                // The tabs stay under the finger, if the other page is long enough.
                if (list.contentHeight > list.height + scrolled) list.contentY = list.headerItem.y + scrolled;
                else list.positionViewAtBeginning();
            }

            anchors.fill: parent
            anchors.topMargin: -Theme.gap

            ScrollList {
                id: quests

                visible: view.vm.RewardsTabActive
                anchors.fill: parent
                lead: pages.lead
                model: view.vm.QuestList
                delegate: QuestListEntryView { width: ListView.view.width }
            }
            GameText {
                visible: view.vm.RewardsTabActive && !view.vm.AreQuestsKnown
                y: pages.lead + 40
                width: parent.width
                horizontalAlignment: Text.AlignHCenter
                text: Texts.of("Loading")
            }
            FriendsView {
                id: friends

                visible: view.vm.FriendsTabActive
                anchors.fill: parent
                lead: pages.lead
                vm: view.vm.Friends

                inviteAlert: AlertIconView {
                    vm: view.vm.SendInviteButtonAlertIcon
                    anchors.horizontalCenter: parent.right
                    y: -8
                }
            }
            InboxView {
                id: inbox

                visible: view.vm.InboxTabActive
                anchors.fill: parent
                lead: pages.lead
                vm: view.vm.Inbox
            }
            // Scrolls away with the page, so that there is room to read.
            Item {
                id: head

                parent: pages.list.headerItem
                width: pages.width
                height: ways.y + ways.height + Theme.margin - Theme.gap

                Item {
                    id: who

                    y: Theme.gap
                    width: parent.width
                    height: 92

                    Rectangle {
                        id: portrait

                        width: 92
                        height: 92
                        radius: 20
                        color: Theme.paperShade
                        border.color: Theme.ink
                        border.width: 3

                        SpriteImage {
                            anchors.fill: parent
                            anchors.margins: 7
                            by: "IntToProfilePicSpriteAdapter"
                            value: view.vm.AvatarID
                        }
                        Touch {
                            anchors.fill: parent
                            onTapped: view.vm.OnUserAvatarPressed()
                        }
                        AlertIconView {
                            vm: view.vm.AvatarScreenAlertIcon
                            anchors.horizontalCenter: parent.right
                            anchors.horizontalCenterOffset: -6
                            y: -8
                        }
                    }
                    UserNameView {
                        x: portrait.width + 14
                        y: 2
                        width: parent.width - x
                        vm: view.vm.Name
                    }
                    Row {
                        x: portrait.width + 14
                        y: 56
                        spacing: 18

                        Fact { icon: "crown"; tint: Theme.gold; text: Adapters.IntToNumberString(view.vm.PlayerTotalCrowns) }
                        Fact { icon: "meeple-group"; tint: Theme.go; text: Adapters.IntToNumberString(view.vm.CitizenCount) }
                    }
                }
                Row {
                    id: ways

                    y: who.y + who.height + Theme.gap
                    width: parent.width
                    spacing: 8

                    Way { text: "Battles"; icon: "crossed-swords"; tint: Theme.battle; onClicked: view.vm.OnViewProfileButtonPressed() }
                    Way { text: "Leaders"; icon: "laurel-crown"; tint: Theme.build; onClicked: view.vm.OnLeaderboardsButtonPressed() }
                    Way { text: Texts.of("UserProfile.UserSection.SettingsButton"); icon: "cog"; onClicked: view.vm.OnSettingsButtonPressed() }
                    Way { text: Texts.of("UserProfile.UserSection.CreditsButton"); icon: "scroll-unfurled"; onClicked: view.vm.OnCreditsButtonPressed() }
                }
            }
            Rectangle {
                id: bar

                y: Math.max(0, head.height - pages.list.scrolled)
                width: parent.width
                height: tabs.height + 2 * Theme.gap
                color: Theme.paper

                Tabs {
                    id: tabs

                    y: Theme.gap
                    width: parent.width
                    tabs: [
                        { text: Texts.of("UserProfile.RewardsTab.Title"), icon: "trophy", badge: view._count(view.vm.RewardsTabAlertIcon) },
                        { text: Texts.of("UserProfile.FriendsTab.Title"), icon: "three-friends", badge: view._count(view.vm.FriendsTabAlertIcon) },
                        { text: Texts.of("UserProfile.InboxTab.Title"), icon: "envelope", badge: view._count(view.vm.InboxTabAlertIcon) }
                    ]
                    current: [view.vm.RewardsTabActive, view.vm.FriendsTabActive, view.vm.InboxTabActive].indexOf(true)
                    onChosen: index => pages.open(index)
                }
            }
        }
    }
}
