import QtQuick

View {
    id: view

    Sheet {
        title: "Your bag"
        subtitle: "Tap a thing to see what it does"
        icon: "knapsack"
        tint: Theme.wood
        onClosed: view.vm.OnCloseButtonPressed()
        closeAlert: view.vm.ExitButtonAlertIconViewModel

        LoadNotice {
            visible: !view.vm.IsKnown
            isLoading: true
        }
        Flickable {
            id: page

            anchors.fill: parent
            clip: true
            contentHeight: sections.height

            ScrollFade { of: page }
            Column {
                id: sections

                width: parent.width
                spacing: Theme.margin

                InventorySection { title: "For the map"; note: "They call traders, plant outposts and lend you a longer reach."; entries: view.vm.CallingCardEntries }
                InventorySection {
                    title: "Skins"
                    note: "Your base wears one of them."
                    entries: view.vm.SkinEntries
                    card: InventoryCard {
                        by: "BuildingSkinEnumToSkinImageAdapter"
                        value: row.Skin
                        text: Texts.of("BuildingSkin." + row.Skin + ".skin")
                        chosen: row.IsWorn
                        onTapped: row.OnEntryPressed()
                    }
                }
                InventorySection { title: "Spells"; note: "Take them into battle at the barracks."; entries: view.vm.SpellEntries }
                InventorySection { title: "Materials"; note: "For building, brewing and trading."; entries: view.vm.MaterialEntries }
                InventorySection { title: "Troop cards"; note: "They lead troops to their next level."; by: "TroopTypeEnumToPortraitSprite"; entries: view.vm.UnitCardEntries }
            }
        }
    }
    ItemInfoPopup { vm: view.vm.EntryInfoPopupViewModel }
}
