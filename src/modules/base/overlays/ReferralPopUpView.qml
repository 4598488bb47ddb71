import QtQuick

View {
    id: view

    Popup {
        title: "Invite your friends"
        icon: "meeple-group"
        onClosed: view.vm.OnExitButtonPressed()

        GameText {
            width: parent.width
            horizontalAlignment: Text.AlignHCenter
            text: "Veyra is better together. Send your friends a link and build side by side."
        }
        SlabButton {
            anchors.horizontalCenter: parent.horizontalCenter
            text: "Invite"
            onClicked: view.vm.OnInviteButtonPressed()
        }
    }
}
