import QtQuick

Item {
    id: view

    required property var vm

    CollectionBubble {
        vm: view.vm
        tint: view.vm.IsPlayerCapacityFull ? Theme.pale(Theme.refusal) : Theme.paper
        sound: "SoundsEffects." + ["DefaultButton", "GoldCollect", "WoodCollect", "StoneCollect"][view.vm.IsPlayerCapacityFull ? 0 : view.vm.ResourceType] + "Sound"
        onTapped: view.vm.OnCollectButtonPressed()

        SpriteImage {
            anchors.centerIn: parent
            width: 38
            height: 38
            by: "ItemToResourceSprite"
            value: view.vm.ResourceType
        }
    }
    Row {
        id: earned

        anchors.horizontalCenter: parent.horizontalCenter
        opacity: 0
        spacing: 2

        Title {
            outlined: true
            font.pixelSize: Theme.huge
            text: "+" + view.vm.CollectionAmount
        }
        SpriteImage {
            width: 34
            height: 34
            by: "ItemToResourceSprite"
            value: view.vm.ResourceType
        }
    }
    Connections {
        target: view.vm
        function onTriggerCollectionAmountTrigger() { if (view.vm.CollectionAmount > 0) rise.restart(); }
    }
    ParallelAnimation {
        id: rise

        NumberAnimation { target: earned; property: "y"; from: -50; to: -130; duration: 1100; easing.type: Easing.OutCubic }
        SequentialAnimation {
            NumberAnimation { target: earned; property: "opacity"; from: 0; to: 1; duration: Theme.quick }
            PauseAnimation { duration: 600 }
            NumberAnimation { target: earned; property: "opacity"; to: 0; duration: Theme.slow }
        }
    }
}
