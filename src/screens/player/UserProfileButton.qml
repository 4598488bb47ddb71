import QtQuick

PlayerBadge {
    id: root

    required property var vm

    name: vm.PlayerName
    avatar: vm.AvatarID
    detail: "Great hall " + vm.GreatHallLevel
    people: vm.CitizenCount

    AlertIconView {
        vm: root.vm.UserProfileMailIcon
        anchors.horizontalCenter: parent.right
        anchors.horizontalCenterOffset: -6
        y: -8
    }
    PointingArrow {
        visible: root.vm.IsPointedAt
        anchors.top: parent.bottom
        anchors.topMargin: 16
        rotation: 180
    }
    Touch {
        anchors.fill: parent
        onTapped: root.vm.OnUserProfileButtonPressed()
    }
}
