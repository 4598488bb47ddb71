import QtQuick

View {
    id: view

    readonly property var reward: vm.RewardPopupViewModel

    Sheet {
        title: "Eagle Temple"
        subtitle: "Give what you can spare"
        by: "ParcelBuildingTypeToOwnSprite"
        value: "EagleTemple"
        tint: Theme.gold
        onClosed: view.vm.OnExitButtonClicked()
        footer: SlabButton {
            width: parent.width
            wide: true
            icon: "present"
            text: "Give"
            usable: view.vm.ExchangeTokenCount > 0
            onClicked: view.vm.OnGiveButtonClicked()
            price: PriceTag {
                icon: "eagle-emblem"
                text: "+" + view.vm.ExchangeTokenCount
            }
        }

        Flickable {
            id: page

            anchors.fill: parent
            clip: true
            contentHeight: column.height

            ScrollFade { of: page }
            Column {
                id: column

                width: parent.width
                spacing: Theme.gap

                Chip {
                    width: 110
                    height: 32
                    icon: "eagle-emblem"
                    tint: Theme.gold
                    text: view.vm.OwnedTokenCount
                }
                GiftGroup { id: cards; title: "For the map"; entries: view.vm.CallingCardEntries }
                GiftGroup { id: materials; title: "Materials"; entries: view.vm.MaterialEntries }
                GiftGroup { id: spells; title: "Spells"; entries: view.vm.SpellEntries }
                GiftGroup { id: units; title: "Troop cards"; entries: view.vm.UnitCardEntries }
                GameText {
                    visible: cards.isEmpty && materials.isEmpty && spells.isEmpty && units.isEmpty
                    width: parent.width
                    horizontalAlignment: Text.AlignHCenter
                    text: view.vm.IsLoading ? Texts.of("Loading") : "You have nothing to give yet. Chests on the map hold plenty."
                }
            }
        }
    }
    Popup {
        visible: view.reward.IsActive
        icon: "eagle-emblem"
        tint: Theme.gold
        title: "The eagle thanks you"
        onClosed: view.reward.OnCloseButtonPressed()

        Item {
            width: parent.width
            height: 96

            Rays { anchors.centerIn: parent; width: 150; height: 150 }
            Title {
                anchors.centerIn: parent
                outlined: true
                font.pixelSize: 46
                color: Theme.gold
                text: "+" + view.reward.TokenRewardCount
            }
        }
        AdOfferButton {
            visible: view.reward.HasBonus
            width: parent.width
            vm: view.reward
            text: "+" + Math.round(100 * view.reward.TokenAdExtraPercentage) + "% tokens"
            onClicked: view.reward.OnWatchAdButtonPressed()
        }
        SlabButton {
            anchors.horizontalCenter: parent.horizontalCenter
            text: "OK"
            onClicked: view.reward.OnCloseButtonPressed()
        }
    }
}
