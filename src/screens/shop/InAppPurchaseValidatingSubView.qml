import QtQuick
import Game.Engine

// While the phone's store is at work nothing else can be tapped, nor the page left.
View {
    id: view

    Item {
        anchors.fill: parent
        visible: view.vm.IsActive

        Scrim {}
        AndroidBackButtonHandler { removeOnInvoke: false }
        Panel {
            opacity: Notices.isInShade(this) ? 0 : 1 // what the store asks stands in its place
            anchors.centerIn: parent
            width: 220
            height: 130

            Medal {
                id: wheel

                anchors.horizontalCenter: parent.horizontalCenter
                width: 52
                height: 52
                icon: "hourglass"

                RotationAnimation on rotation { running: wheel.visible; from: 0; to: 360; duration: 1600; loops: Animation.Infinite }
            }
            Title {
                anchors.horizontalCenter: parent.horizontalCenter
                anchors.bottom: parent.bottom
                text: Texts.of("Shop.StoreAtWork", [], "One moment...")
            }
        }
    }
    Loader {
        id: thanks

        anchors.fill: parent
        active: false
        sourceComponent: Confetti { count: 34 }
    }
    Timer { id: rain; interval: 5500; onTriggered: thanks.active = false }
    Connections {
        target: view.vm
        function onTriggerThanks() {
            thanks.active = false;
            thanks.active = true;
            rain.restart();
            Sounds.play("SoundsEffects.GoldCollectSound");
        }
    }
}
