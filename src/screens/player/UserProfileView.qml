import QtQuick

View {
    id: view

    Popup {
        icon: "crown"
        title: view.vm.PlayerName
        onClosed: view.vm.OnCloseClicked()

        GameText {
            width: parent.width
            horizontalAlignment: Text.AlignHCenter
            text: "Great hall " + view.vm.GreatHallLevel
        }
        SlabButton {
            anchors.horizontalCenter: parent.horizontalCenter
            tint: Theme.battle
            text: "Log out"
            onClicked: view.vm.OnLogOutClicked()
        }
    }
}
