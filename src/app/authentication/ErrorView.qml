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
        anchors.horizontalCenter: parent.horizontalCenter
        text: "Try again"
        onClicked: view.vm.OnErrorButtonClicked()
    }
}
