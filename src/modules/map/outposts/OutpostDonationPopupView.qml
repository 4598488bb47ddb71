import QtQuick

View {
    id: view

    Popup {
        icon: "eagle-emblem"
        tint: Theme.gold
        title: "Give tokens"
        explains: true
        onAsked: view.vm.OnInfoButtonPressed()
        onClosed: view.vm.OnCloseButtonPressed()

        OutpostFillBar {
            width: parent.width
            vm: view.vm
        }
        AmountChooser {
            anchors.horizontalCenter: parent.horizontalCenter
            amount: view.vm.SelectedTokenCount
            less: amount > 0 && !view.vm.IsSending
            more: view.vm.OwnedTokenCount > 0 && !view.vm.IsSending
            onRemoved: view.vm.OnMinusButtonPressed()
            onAdded: view.vm.OnAdditionButtonPressed()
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
            pays: true
            text: "Give"
            usable: view.vm.CanConfirm
            onClicked: view.vm.OnConfirmButtonPressed()
        }
    }
}
