import QtQuick

View {
    id: view

    Popup {
        visible: view.vm.ScreenIsActive
        closable: false
        title: "A closer look"

        GameText {
            width: parent.width
            horizontalAlignment: Text.AlignHCenter
            text: "Your device only guesses where you are. Turn on high accuracy to claim the land you stand on."
        }
        SlabButton {
            anchors.horizontalCenter: parent.horizontalCenter
            enabled: view.vm.EnableHighAccuracyLocationButtonEnabled
            text: "Turn on"
            onClicked: view.vm.OnEnableHighAccuracyLocationButtonPressed()
        }
    }
}
