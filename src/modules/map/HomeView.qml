import QtQuick

View {
    id: view

    WelcomeScene {}
    SafeArea {
        PlayerBadge {
            name: view.vm.PlayerName
            detail: "Great hall " + view.vm.GreatHallLevel
        }
        Row {
            anchors.horizontalCenter: parent.horizontalCenter
            anchors.bottom: parent.bottom
            anchors.bottomMargin: Theme.margin
            spacing: Theme.margin

            SlabButton {
                icon: "castle"
                tint: Theme.build
                text: "My base"
                onClicked: view.vm.OnBaseClicked()
            }
            SlabButton {
                icon: "exit-door"
                tint: Theme.battle
                text: "Log out"
                onClicked: view.vm.OnLogOutClicked()
            }
        }
    }
}
