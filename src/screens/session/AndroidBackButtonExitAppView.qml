import QtQuick
import Game.Engine

View {
    id: view

    AndroidBackButtonHandler {
        removeOnInvoke: false
        onBackButtonFire: view.vm.ExitApplication()
    }
}
