import QtQuick

View {
    id: view

    readonly property bool isKnown: !vm.IsLoading || vm.FoodRequired > 0

    Sheet {
        title: "Pet Lair"
        subtitle: "Your pet is at level " + view.vm.PetLevel
        by: "ParcelBuildingTypeToOwnSprite"
        value: "Lair"
        tint: Theme.build
        onClosed: view.vm.OnCloseButtonPressed()
        explains: true
        onAsked: view.vm.OnInfoButtonPressed()

        Column {
            id: column

            width: parent.width
            spacing: Theme.gap

            PetPicture { level: view.vm.PetLevel }
            GameText {
                visible: view.vm.IsMaxLevel
                width: parent.width
                horizontalAlignment: Text.AlignHCenter
                strong: true
                text: "It has learned all that there is to learn."
            }
            Column {
                visible: !view.vm.IsMaxLevel
                width: parent.width
                spacing: 6

                Title {
                    width: parent.width
                    horizontalAlignment: Text.AlignHCenter
                    text: !view.isKnown ? Texts.of("Loading") : view.vm.AmountFed >= view.vm.FoodRequired ? "Full and happy" : "Hungry: " + view.vm.AmountFed + " / " + view.vm.FoodRequired
                }
                ProgressBar {
                    width: parent.width
                    height: 18
                    fill: Theme.build
                    value: view.vm.FedPercentage
                }
            }
            Row {
                visible: !view.vm.IsMaxLevel && view.isKnown
                width: parent.width
                spacing: Theme.gap

                SlabButton {
                    width: (parent.width - parent.spacing) / 2
                    wide: true
                    icon: "cookie"
                    tint: Theme.build
                    text: "Feed"
                    usable: view.vm.AmountFed < view.vm.FoodRequired && view.vm.FoodAmountOwned > 0
                    onClicked: view.vm.OnFeedButtonPressed()
                    onRefused: view.vm.OnFeedButtonPressed()
                    price: PriceTag {
                        by: "ItemToResourceSprite"
                        value: view.vm.FoodType
                        owned: view.vm.FoodAmountOwned
                        text: "1"
                        affordable: view.vm.FoodAmountOwned > 0
                    }
                }
                SlabButton {
                    width: (parent.width - parent.spacing) / 2
                    wide: true
                    icon: "growth"
                    text: view.vm.IsEvolving ? "Evolving" : "Evolve"
                    usable: view.vm.IsReadyToEvolve && !view.vm.IsEvolving
                    onClicked: view.vm.OnEvolveButtonPressed()
                    onRefused: view.vm.OnEvolveButtonPressed()
                    price: PriceTag {
                        by: "ItemToResourceSprite"
                        value: view.vm.EvolveItemType
                        owned: view.vm.EvolveItemsOwned
                        text: view.vm.EvolveItemsNeeded
                        affordable: view.vm.EvolveItemsOwned >= view.vm.EvolveItemsNeeded
                    }
                }
            }
        }
    }
}
