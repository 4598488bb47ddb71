import QtQuick

View {
    id: view

    Sheet {
        title: rest.isOver ? "Wide awake" : "Fast asleep"
        subtitle: rest.isOver ? "Your pet has rested" : "Your pet rests after its trip"
        icon: "sleepy"
        tint: Theme.map
        onClosed: view.vm.OnCloseButtonPressed()

        Column {
            id: column

            width: parent.width
            spacing: Theme.gap

            PetPicture { level: view.vm.PetLevel; asleep: !rest.isOver }
            Title {
                width: parent.width
                horizontalAlignment: Text.AlignHCenter
                text: rest.isOver ? "Ready for the next trip!" : "Awake in " + rest.text
            }
            Countdown { id: rest; vm: view.vm; property: "ReadyAt"; running: view.isShown }
            Row {
                visible: !rest.isOver
                width: parent.width
                spacing: Theme.gap

                SlabButton {
                    width: (parent.width - parent.spacing) / 2
                    wide: true
                    icon: "electric"
                    text: "Wake it"
                    usable: view.vm.RechargeItemsOwned >= view.vm.RechargeItemsNeeded && !view.vm.IsWaking && !view.vm.IsWatching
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
                    usable: !waits && !view.vm.AdNotFound && !view.vm.IsWaking
                    onClicked: view.vm.OnRechargeFreePressed()
                }
            }
        }
    }
}
