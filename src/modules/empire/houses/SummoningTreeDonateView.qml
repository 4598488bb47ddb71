import QtQuick

View {
    id: view

    Popup {
        title: "Help " + view.vm.Username
        icon: "deku-tree"
        tint: Theme.go
        onClosed: view.vm.OnExitButtonPressed()

        Column {
            width: parent.width
            spacing: 6

            Title {
                anchors.horizontalCenter: parent.horizontalCenter
                font.pixelSize: 22
                text: view.vm.DonatedArmySpace + " / " + view.vm.MaxArmySpace
            }
            ProgressBar {
                width: parent.width
                value: view.vm.MaxArmySpace > 0 ? view.vm.DonatedArmySpace / view.vm.MaxArmySpace : 0
            }
        }
        GameText { strong: true; text: "You give away" }
        Item {
            width: parent.width
            height: Math.max(76, chosen.height)

            GameText {
                visible: view.vm.SelectedTroops.length === 0
                anchors.centerIn: parent
                opacity: 0.7
                text: "Tap the troops that you want to send."
            }
            TroopTiles {
                id: chosen

                width: parent.width
                troops: view.vm.SelectedTroops
                touchable: !view.vm.IsSending
                onChosen: troop => view.vm.SelectTroop(troop, false)
            }
        }
        GameText { strong: true; text: "Your troops" }
        Item {
            width: parent.width
            height: Math.max(76, army.height)

            GameText {
                visible: view.vm.AvailableTroops.length === 0
                anchors.centerIn: parent
                opacity: 0.7
                text: view.vm.IsLoading ? "They line up…" : "Your barracks are empty."
            }
            TroopTiles {
                id: army

                width: parent.width
                troops: view.vm.AvailableTroops
                touchable: !view.vm.IsSending
                onChosen: troop => view.vm.SelectTroop(troop, true)
            }
        }
        SlabButton {
            width: parent.width
            height: 60
            wide: true
            tint: Theme.go
            pays: true
            usable: view.vm.SelectedTroops.length > 0 && !view.vm.IsSending
            text: "Send them"
            onClicked: view.vm.OnDonateButtonPressed()
        }
    }
}
