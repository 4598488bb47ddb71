import QtQuick

Item {
    id: view

    required property var vm

    CollectionBubble {
        vm: view.vm
        tint: view.vm.IsCompletedResearch ? Theme.gold : Theme.paper
        onTapped: view.vm.OnBubbleButtonPressed()

        Medal {
            anchors.centerIn: parent
            width: 38
            height: 38
            border.width: 0
            icon: view.vm.IsCompletedResearch ? "check-mark" : "magic-swirl"
            tint: Theme.magic
        }
    }
}
