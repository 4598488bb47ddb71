import QtQuick

View {
    id: view

    SafeArea {
        PlayerBadge {
            name: view.vm.PlayerName
            detail: "Great hall " + view.vm.GreatHallLevel

            Touch {
                anchors.fill: parent
                onTapped: view.vm.OnUserProfileButtonPressed()
            }
        }
    }
}
