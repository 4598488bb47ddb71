import QtQuick

View {
    id: view

    SafeArea {
        PlayerBadge {
            name: view.vm.PlayerName
            detail: "Great hall " + view.vm.GreatHallLevel

            PointingArrow {
                visible: view.vm.IsPointedAt
                anchors.top: parent.bottom
                anchors.topMargin: 16
                rotation: 180
            }
            Touch {
                anchors.fill: parent
                onTapped: view.vm.OnUserProfileButtonPressed()
            }
        }
    }
}
