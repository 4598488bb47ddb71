import QtQuick

View {
    id: view

    Sheet {
        title: view.vm.ReadyAt > 0 ? "Fast asleep" : "Wide awake"
        subtitle: view.vm.ReadyAt > 0 ? "Your pet rests after its trip" : "Your pet has rested"
        icon: "sleepy"
        tint: Theme.map
        onClosed: view.vm.OnCloseButtonPressed()

        Column {
            id: column

            width: parent.width
            spacing: Theme.gap

            PetPicture { level: view.vm.PetLevel; asleep: view.vm.ReadyAt > 0 }
            Title {
                width: parent.width
                horizontalAlignment: Text.AlignHCenter
                text: view.vm.ReadyAt > 0 ? "Awake in " + Adapters.TimeSpanToFriendlyString(view.vm.ReadyAt) : "Ready for the next trip!"
            }
            ResyncTimer { vm: view.vm; property: "ReadyAt"; running: view.isShown }
            Row {
                visible: view.vm.ReadyAt > 0
                width: parent.width
                spacing: Theme.gap

                SlabButton {
                    width: (parent.width - parent.spacing) / 2
                    wide: true
                    icon: "electric"
                    text: "Wake it"
                    usable: view.vm.RechargeItemsOwned >= view.vm.RechargeItemsNeeded
                    onClicked: view.vm.OnRechargeNowPressed()
                    onRefused: view.vm.OnRechargeNowPressed()
                    price: PriceTag {
                        by: "ItemToResourceSprite"
                        value: view.vm.RechargeItemType
                        owned: view.vm.RechargeItemsOwned
                        text: view.vm.RechargeItemsNeeded
                        affordable: view.vm.RechargeItemsOwned >= view.vm.RechargeItemsNeeded
                    }
                }
                AdOfferButton {
                    width: (parent.width - parent.spacing) / 2
                    height: parent.height
                    vm: view.vm
                    text: "Free"
                    onClicked: view.vm.OnRechargeFreePressed()
                }
            }
        }
    }
}
