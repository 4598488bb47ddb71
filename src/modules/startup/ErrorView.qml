import QtQuick

StartupCard {
    id: view

    title: "Sign-in failed"

    GameText {
        width: parent.width
        horizontalAlignment: Text.AlignHCenter
        text: view.vm.LoginErrorText
    }
    SlabButton {
        width: parent.width
        text: "Try again"
        onClicked: view.vm.OnErrorButtonClicked()
    }
}
