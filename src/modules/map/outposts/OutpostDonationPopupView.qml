import QtQuick

View {
    id: view

    component Step: SlabButton {
        width: 64
        height: 60
        wide: true
        holdSteps: [{ startTime: 0.4, eventFires: 1, iterationSpeed: 0.12 }, { startTime: 2, eventFires: 1, iterationSpeed: 0.04 }]
    }

    Popup {
        icon: "eagle-emblem"
        tint: Theme.gold
        title: "Give tokens"
        onClosed: view.vm.OnCloseButtonPressed()

        OutpostFillBar {
            width: parent.width
            vm: view.vm
        }
        Row {
            anchors.horizontalCenter: parent.horizontalCenter
            spacing: Theme.gap

            Step {
                icon: "minus"
                tint: Theme.map
                usable: view.vm.SelectedTokenCount > 0
                onClicked: view.vm.OnMinusButtonPressed()
            }
            Title {
                width: 96
                height: 60
                horizontalAlignment: Text.AlignHCenter
                verticalAlignment: Text.AlignVCenter
                font.pixelSize: 42
                text: view.vm.SelectedTokenCount
            }
            Step {
                icon: "plus"
                tint: Theme.map
                usable: view.vm.OwnedTokenCount > 0
                onClicked: view.vm.OnAdditionButtonPressed()
            }
        }
        GameText {
            width: parent.width
            horizontalAlignment: Text.AlignHCenter
            opacity: 0.75
            text: "You keep " + view.vm.OwnedTokenCount
        }
        SlabButton {
            anchors.horizontalCenter: parent.horizontalCenter
            width: 220
            height: 60
            text: "Give"
            usable: view.vm.CanConfirm
            onClicked: view.vm.OnConfirmButtonPressed()
        }
    }
}
