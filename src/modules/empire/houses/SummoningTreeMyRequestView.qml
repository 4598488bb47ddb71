import QtQuick

View {
    id: view

    Popup {
        title: "Your request"
        icon: "deku-tree"
        tint: Theme.go
        onClosed: view.vm.OnExitButtonPressed()

        Title {
            visible: view.vm.MaxArmySpace > 0
            anchors.horizontalCenter: parent.horizontalCenter
            font.pixelSize: 22
            text: view.vm.CurrentArmySpace + " / " + view.vm.MaxArmySpace
        }
        ProgressBar {
            width: parent.width
            value: view.vm.MaxArmySpace > 0 ? view.vm.CurrentArmySpace / view.vm.MaxArmySpace : 0
        }
        GameText {
            width: parent.width
            horizontalAlignment: Text.AlignHCenter
            text: view.vm.MaxArmySpace < 1 ? Texts.of("Loading") : view.vm.CurrentArmySpace < 1 ? "Nobody has sent you troops yet." : "They fight beside you in the next war:"
        }
        TroopTiles {
            width: parent.width
            troops: view.vm.DonatedTroopEntries
            touchable: false
        }
        SlabButton {
            anchors.horizontalCenter: parent.horizontalCenter
            text: "OK"
            onClicked: view.vm.OnExitButtonPressed()
        }
    }
}
