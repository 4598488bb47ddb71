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
        from: "below"
    }
    Touch {
        anchors.fill: parent
        onTapped: root.vm.OnUserProfileButtonPressed()
    }
}
