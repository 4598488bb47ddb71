import QtQuick

View {
    id: view

    readonly property var chat: vm.EmpireDetailsChat

    component Messages: ScrollList {
        anchors.fill: parent
        verticalLayoutDirection: ListView.BottomToTop
        delegate: Component {
            EmpireDetailsChatEntryView { width: ListView.view.width; ownName: view.chat.OwnName }
        }
    }

    Sheet {
        title: "Empire chat"
        icon: "discussion"
        tint: Theme.go
        least: 2000 // as high as can be: people talk here
        onClosed: view.vm.OnExitButtonPressed()
        footer: Rectangle { // a tap brings the keyboard up
            visible: view.chat.ChatTabActive && view.chat.IsAllowedToChat
            width: parent.width
            height: 52
            radius: 14
            color: "white"
            border.color: Theme.paperShade
            border.width: 3

            GameText {
                x: 14
                anchors.verticalCenter: parent.verticalCenter
                opacity: 0.5
                text: "Say something to your empire"
            }
            Medal {
                anchors.right: parent.right
                anchors.rightMargin: 6
                anchors.verticalCenter: parent.verticalCenter
                width: 40
                height: 40
                icon: "quill"
                tint: Theme.go
            }
            Touch { anchors.fill: parent; onTapped: view.chat.OnChatButtonClicked() }
        }

        Timer {
            running: view.isShown
            repeat: true
            triggeredOnStart: true
            interval: 60000
            onTriggered: view.chat.OnMinutePassed()
        }
        Tabs {
            id: tabs

            width: parent.width
            tint: Theme.go
            tabs: [
                { text: "Chat", icon: "chat-bubble", badge: view.chat.ChatTabActive ? 0 : view.chat.ChatAlertIcon.ActiveAlerts },
                { text: "Scouts", icon: "spyglass", badge: view.chat.ChatTabActive ? view.chat.ScoutAlertIcon.ActiveAlerts : 0 }
            ]
            current: view.chat.ChatTabActive ? 0 : 1
            onChosen: index => index === 0 ? view.chat.ChatTabButtonClicked() : view.chat.ScoutTabButtonClicked()
        }
        Item {
            anchors.fill: parent
            anchors.topMargin: tabs.height + Theme.gap

            Messages { id: talk; visible: view.chat.ChatTabActive; model: view.chat.ChatEntries }
            Messages { id: reports; visible: !view.chat.ChatTabActive; model: view.chat.ScoutChatEntries }
            LoadNotice {
                visible: (view.chat.ChatTabActive ? talk : reports).count === 0
                loading: view.vm.Loading
                icon: view.chat.ChatTabActive ? "chat-bubble" : "spyglass"
                loadingText: "Listening…"
                emptyText: view.chat.ChatTabActive ? "Nobody has said a word yet." : "The scouts have nothing to report."
            }
        }
    }
}
