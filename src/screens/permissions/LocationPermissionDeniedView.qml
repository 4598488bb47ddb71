import QtQuick

View {
    id: view

    Popup {
        visible: view.vm.ScreenIsActive
        closable: false
        title: "Where are you?"

        GameText {
            width: parent.width
            horizontalAlignment: Text.AlignHCenter
            text: view.vm.AllowedToAskAgain
                  ? "Veyra lies on the map around you. To play, let the game know your location."
                  : "Veyra lies on the map around you. To play, allow the location in the device's settings."
        }
        SlabButton {
            anchors.horizontalCenter: parent.horizontalCenter
            visible: view.vm.AllowedToAskAgain
            enabled: view.vm.ButtonIsActive
            text: "Allow location"
            onClicked: view.vm.OnRetryButtonPressed()
        }
    }
}
