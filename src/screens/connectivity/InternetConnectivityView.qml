import QtQuick

View {
    id: view

    Popup {
        visible: view.vm.ScreenIsActive
        closable: false
        title: view.vm.ButtonIsActive ? "Connected again" : "No connection"

        GameText {
            width: parent.width
            horizontalAlignment: Text.AlignHCenter
            text: view.vm.ButtonIsActive ? "The ravens fly again."
                                         : "The ravens cannot find the realms. We keep trying…"
        }
        SlabButton {
            anchors.horizontalCenter: parent.horizontalCenter
            visible: view.vm.ButtonIsActive
            text: "Continue"
            onClicked: view.vm.OnRetryButtonPressed()
        }
    }
}
