import QtQuick

View {
    id: view

    Sheet {
        title: Texts.of("UserProfile.FriendsTab.Title")
        icon: "three-friends"
        tint: Theme.go
        tab: tabs.current
        least: tab === 1 ? 0.42 * view.height + 100 : 0 // what one writes stays above the keyboard
        onClosed: view.vm.OnExitButtonPressed()

        Tabs {
            id: tabs

            width: parent.width
            tint: Theme.go
            tabs: [
                { text: Texts.of("FriendsList.Popup.InviteTab.TabText"), icon: "share", badge: view.vm.InviteTabAlertIcon.IsActive ? 1 : 0 },
                { text: Texts.of("FriendsList.Popup.SearchTab.TabText"), icon: "magnifying-glass" }
            ]
            current: view.vm.ActiveTabIndex
            onChosen: index => [view.vm.OnInviteTabPressed, view.vm.OnSearchTabPressed][index]()
        }
        Column {
            visible: view.vm.ActiveTabIndex === 0
            width: parent.width
            y: tabs.height + 36
            spacing: Theme.margin

            Medal {
                anchors.horizontalCenter: parent.horizontalCenter
                width: Math.min(104, view.height - 516) // leaves room for the button
                height: width
                icon: "present"
                tint: Theme.gold
            }
            Title {
                width: parent.width
                horizontalAlignment: Text.AlignHCenter
                font.pixelSize: Theme.huge
                text: Texts.of("FriendsList.Popup.InviteTab.Title")
            }
            GameText {
                width: parent.width
                horizontalAlignment: Text.AlignHCenter
                text: Texts.of("FriendsList.Popup.InviteTab.SendYourFriend") + "\n" + Texts.of("FriendsList.Popup.InviteTab.StayTuned")
            }
            SlabButton {
                anchors.horizontalCenter: parent.horizontalCenter
                width: Math.min(parent.width, 280)
                wide: true
                icon: "share"
                text: Texts.of("FriendsList.SendInvite")
                onClicked: view.vm.OnSendInviteButtonPressed()
            }
        }
        Item {
            visible: view.vm.ActiveTabIndex === 1
            anchors.fill: parent
            anchors.topMargin: tabs.height + Theme.gap

            SearchLine {
                id: line

                width: parent.width
                text: view.vm.SearchBarText
                usable: view.vm.SearchButtonInteractable
                onEdited: text => view.vm.SearchBarText = text
                onSearched: view.vm.OnSearchButtonPressed()
            }
            LoadNotice {
                visible: !view.vm.HasResults
                anchors.centerIn: list
                isLoading: view.vm.IsSearching
                emptyText: Texts.of(view.vm.HasSearched ? "FriendsList.Popup.SearchList.NoResultsFound" : "FriendsList.Popup.SearchTab.KnowAFriend")
            }
            ScrollList {
                id: list

                anchors.fill: parent
                anchors.topMargin: line.height + Theme.gap
                model: view.vm.PlayerSearchResults
                delegate: SearchPlayerListEntryView { width: ListView.view.width }
            }
        }
    }
}
