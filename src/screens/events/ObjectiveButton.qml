import QtQuick

// Fills as the player reaches today's objectives. The HUD of each module says where it stands.
SlabButton {
    id: root

    required property var vm

    icon: vm.Completed ? "chest" : "bullseye"
    tint: vm.Completed ? Theme.gold : Theme.go
    text: vm.ObjectivesText
    onClicked: vm.OnClicked()

    ProgressBar {
        visible: !root.vm.Completed
        x: 10
        y: 52
        width: parent.width - 20
        height: 7
        value: root.vm.PercentageComplete
        fill: Theme.gold
        Behavior on value { NumberAnimation { duration: 650; easing.type: Easing.OutQuad } }
    }
    AlertIconView {
        vm: root.vm.ObjectiveButtonAlertIcon
        anchors.horizontalCenter: parent.right
        anchors.horizontalCenterOffset: -6
        y: -8
    }
    SequentialAnimation on rotation {
        running: root.vm.Completed
        loops: Animation.Infinite
        alwaysRunToEnd: true
        NumberAnimation { to: 5; duration: 80 }
        NumberAnimation { to: -5; duration: 160 }
        NumberAnimation { to: 0; duration: 80 }
        PauseAnimation { duration: 2500 }
    }
}
