import QtQuick
import Game.Engine

View {
    id: view

    AndroidBackButtonHandler {
        visible: !view.vm.ShowButton
        removeOnInvoke: false
        onBackButtonFire: view.vm.OnBackButtonPressed()
    }
    MouseArea { anchors.fill: parent; visible: !view.vm.ShowButton } // the base is still there, unseen
    SafeZone {
        Title {
            id: searching

            anchors.horizontalCenter: parent.horizontalCenter
            y: parent.height * 0.72
            outlined: true
            font.pixelSize: Theme.huge
            visible: view.vm.IsSearching
            text: Texts.of("MatchmakingMenu.Searching")

            SequentialAnimation on opacity {
                running: searching.visible
                loops: Animation.Infinite
                NumberAnimation { from: 1; to: 0.45; duration: 600; easing.type: Easing.InOutSine }
                NumberAnimation { from: 0.45; to: 1; duration: 600; easing.type: Easing.InOutSine }
            }
        }
        LeaveSearchButton {
            visible: view.vm.IsSearching
            onClicked: view.vm.OnBackButtonPressed()
        }
        SlabButton {
            id: next

            anchors.right: parent.right
            anchors.rightMargin: Theme.margin
            anchors.bottom: parent.bottom
            anchors.bottomMargin: 216 // above the troops
            width: 120
            height: 92
            wide: true
            visible: view.vm.ShowButton
            usable: view.vm.CanClickScoutingButton
            icon: "spyglass"
            tint: view.vm.CanAfford ? Theme.build : Theme.idle
            text: Texts.of("MatchmakingMenu.Buttons.Next")
            price: PriceTag { text: view.vm.ScoutingGoldCost; affordable: view.vm.CanAfford }
            onClicked: view.vm.OnScoutButtonClicked()
        }
    }
}
