import QtQuick

View {
    id: view

    function _buildings(list) {
        return Theme.rowsOf(list).map(row => ({
            by: "KeyValueToParcelBuildingSprite", value: [row.ParcelBuildingType, row.BuildingLevel],
            building: row.ParcelBuildingType, level: row.BuildingLevel, isNew: row.IsNewBuilding, more: row.Count ? "+" + row.Count : ""
        }));
    }

    Popup {
        widest: 480
        closable: false
        celebrates: true
        by: "KeyValueToParcelBuildingSprite"
        value: ["CenterTower", view.vm.GreatHallLevel]
        title: "Great hall level " + view.vm.GreatHallLevel

        Flickable {
            id: page

            width: parent.width
            height: Math.min(contentHeight, view.height - 210 - 0.2 * view.height)
            contentHeight: gifts.height
            clip: contentHeight > height

            ScrollFade { of: page }
            LevelGifts {
                id: gifts

                readonly property var buildings: view._buildings(view.vm.UnlockedBuildingList)

                width: parent.width
                columns: width < 400 ? 3 : 4
                news: Theme.rowsOf(view.vm.UnlockedTroopList)
                    .map(row => ({ by: "TroopTypeEnumToPortraitSprite", value: row.TroopType, item: row.TroopType }))
                    .concat(buildings.filter(gift => gift.isNew))
                more: view._buildings(view.vm.BuildingCountsAddedList)
                upgrades: buildings.filter(gift => !gift.isNew)
            }
        }
        SlabButton {
            anchors.horizontalCenter: parent.horizontalCenter
            text: Texts.of("Continue")
            onClicked: view.vm.OnContinueButtonClicked()
        }
    }
    Confetti { running: view.isShown }
}
