import QtQuick
import Game.Engine

View {
    id: view

    AndroidBackButtonHandler {
        visible: view.vm.IsOpen
        removeOnInvoke: false
        onBackButtonFire: view.vm.OnPressed()
    }
    Notice {
        visible: view.vm.IsOpen
        rank: 0
        wanted: view.vm.BeginsAnew ? height * 0.68 : 70 // below the title of the game
        middle: view.vm.BeginsAnew ? width / 2 : 0

        SlabButton {
            height: 48
            wide: true
            icon: "return-arrow"
            tint: Theme.map
            text: view.vm.BeginsAnew ? "Try again" : Texts.of("Back")
            onClicked: view.vm.OnPressed()
        }
    }
}
