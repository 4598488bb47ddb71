import QtQuick

StartupCard {
    id: view

    title: "Thank you for your loyalty!"

    RewardCard {
        anchors.horizontalCenter: parent.horizontalCenter
        icon: "open-treasure-chest"
        tint: Theme.gold
        text: "A gift for you"
    }
    SlabButton {
        width: parent.width
        text: "Collect"
        onClicked: view.vm.OnCollectPressed()
    }
}
