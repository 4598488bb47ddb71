import QtQuick

View {
    id: view

    Popup {
        visible: view.vm.IsActive
        closable: false
        icon: "speedometer"
        tint: Theme.battle
        title: "Not so fast!"

        GameText {
            width: parent.width
            horizontalAlignment: Text.AlignHCenter
            text: "Veyra is made for walking. Never play while you drive: eyes on the road!"
        }
        SlabButton {
            anchors.horizontalCenter: parent.horizontalCenter
            tint: Theme.map
            text: "I'm a passenger"
            onClicked: view.vm.OnPassengerButtonClicked()
        }
    }
}
