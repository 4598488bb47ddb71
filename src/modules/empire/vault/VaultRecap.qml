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

    Item {
        width: parent.width
        height: flow.height + 20

        Rays { anchors.centerIn: parent; width: parent.width; height: width }
        Flow {
            id: flow

            readonly property int cards: Math.max(1, Math.min(3, root.vm.CollectedGifts.count))

            anchors.centerIn: parent
            width: cards * 118
            spacing: 6

            Repeater {
                model: root.vm.CollectedGifts
                delegate: VaultGift { width: 112; height: 140 }
            }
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
