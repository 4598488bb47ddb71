import QtQuick

// On both sides of a new building: give it up, or keep it.
Item {
    id: view

    required property var vm

    Row {
        visible: view.vm.IsShowing
        anchors.centerIn: parent
        spacing: 8 + 62 * view.vm.BuildingSize

        RoundButton {
            icon: "cross-mark"
            tint: Theme.battle
            usable: !view.vm.DisableCancelButton
            onClicked: view.vm.OnCancelButtonPressed()
        }
        RoundButton {
            icon: "check-mark"
            usable: view.vm.CanClickConfirm
            onClicked: view.vm.OnConfirmButtonPressed()

            AlertIconView { vm: view.vm.EditCancelConfirmViewModelAlertIcon; anchors.right: parent.right }
        }
    }
}
