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
            icon: "upgrade"
            tint: Theme.battle
        }
    }
}
