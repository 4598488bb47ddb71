import QtQuick

// What the player has taken out of the vault.
Popup {
    id: root

    required property var vm

    visible: vm.IsActive
    icon: "present"
    tint: Theme.gold
    title: vm.CollectedRecapText
    onClosed: vm.OnDoneButtonPressed()

    CardFlow {
        id: gifts

        spacing: 0 // each gift has its gap

        Repeater {
            model: root.vm.CollectedGifts
            delegate: VaultGift { width: gifts.side; height: 132 + Theme.gap }
        }
    }
    SlabButton {
        anchors.horizontalCenter: parent.horizontalCenter
        width: 220
        height: 60
        text: "Done"
        onClicked: root.vm.OnDoneButtonPressed()
    }
}
