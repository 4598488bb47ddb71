import QtQuick

Item {
    id: view

    required property var vm

    CollectionBubble {
        vm: view.vm
        onTapped: view.vm.OnBubbleButtonPressed()

        Medal {
            anchors.centerIn: parent
            width: 38
            height: 38
            border.width: 0
            icon: "round-star"
            tint: Theme.gold
        }
        AlertIconView {
            vm: view.vm.AlertIconViewModel
            anchors.horizontalCenter: parent.right
            anchors.horizontalCenterOffset: -4
            y: -8
        }
    }
}
