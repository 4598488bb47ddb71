import QtQuick

// How much of one thing the player gives to a building, and more of it for an ad.
Popup {
    id: root

    required property var vm // an ImperialCityRebuildDonateViewModel

    visible: vm.IsActive
    title: Texts.of("ItemTypeEnum." + vm.ItemType)
    onClosed: vm.OnCloseButtonPressed()

    SpriteImage {
        anchors.horizontalCenter: parent.horizontalCenter
        width: 96
        height: 96
        by: "ItemToResourceSprite"
        value: root.vm.ItemType
    }
    ProgressLine {
        width: parent.width
        value: root.vm.MaxDonationAmount > 0 ? (root.vm.CurrentBuildingDonationAmount + root.vm.PlayerDonationAmount) / root.vm.MaxDonationAmount : 1
        text: Adapters.IntToCondensedNumberString(root.vm.CurrentBuildingDonationAmount + root.vm.PlayerDonationAmount) + "/"
            + Adapters.IntToCondensedNumberString(root.vm.MaxDonationAmount)
    }
    AmountChooser {
        anchors.horizontalCenter: parent.horizontalCenter
        amount: root.vm.PlayerDonationAmount
        holdSteps: [
            { startTime: 0.3, eventFires: 1, iterationSpeed: 0.1 },
            { startTime: 1, eventFires: 5, iterationSpeed: 0.05 },
            { startTime: 2, eventFires: 25, iterationSpeed: 0.05 },
            { startTime: 3.5, eventFires: 100, iterationSpeed: 0.05 }
        ]
        onRemoved: root.vm.OnMinusDonationButtonPressed()
        onAdded: root.vm.OnAddDonationButtonPressed()
    }
    GameText {
        width: parent.width
        horizontalAlignment: Text.AlignHCenter
        opacity: 0.75
        text: "You have " + Adapters.IntToNumberString(root.vm.PlayerItemCountInInventory)
    }
    SlabButton {
        anchors.horizontalCenter: parent.horizontalCenter
        width: parent.width
        height: 60
        pays: true
        usable: root.vm.PlayerDonationAmount > 0 && !root.vm.IsSending
        text: root.vm.PlayerDonationAmount > 0 ? "Give " + Adapters.IntToNumberString(root.vm.PlayerDonationAmount) : "Give"
        onClicked: root.vm.OnDonateButtonPressed()
    }
    AdOfferButton {
        width: parent.width
        vm: root.vm
        usable: !waits && !root.vm.GrayAdButton
        text: root.vm.PlayerDonationAmount > 0 ? "Give " + Adapters.IntToNumberString(root.vm.ArrivingWithAdWatch) : root.vm.DonationAdBuff
        onClicked: root.vm.OnWatchAdButtonPressed()
    }
}
