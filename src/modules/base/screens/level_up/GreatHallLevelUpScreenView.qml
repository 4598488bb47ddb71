import QtQuick

View {
    id: view

    component Unlocked: Column {
        property alias title: heading.text
        property alias model: cards.model
        property alias delegate: cards.delegate

        visible: cards.count > 0
        width: parent.width
        spacing: 4

        Title {
            id: heading

            anchors.horizontalCenter: parent.horizontalCenter
        }
        Flow {
            anchors.horizontalCenter: parent.horizontalCenter
            width: Math.min(parent.width, cards.count * (104 + spacing) - spacing)
            spacing: 8

            Repeater { id: cards }
        }
    }

    Popup {
        widest: 480
        closable: false
        title: "GREAT HALL LEVEL " + view.vm.GreatHallLevel

        SpriteImage {
            id: hall

            anchors.horizontalCenter: parent.horizontalCenter
            width: Math.min(180, view.height * 0.2)
            height: width
            by: "KeyValueToParcelBuildingSprite"
            value: [1, view.vm.GreatHallLevel]

            Rays {
                z: -1
                anchors.centerIn: parent
                width: parent.width * 1.7
                height: width
            }
            SequentialAnimation on scale {
                running: view.isShown
                PauseAnimation { duration: Theme.calm }
                NumberAnimation { from: 0.6; to: 1.12; duration: Theme.slow; easing.type: Easing.OutCubic }
                NumberAnimation { to: 1; duration: Theme.calm }
            }
        }
        Flickable {
            width: parent.width
            height: Math.min(contentHeight, view.height * 0.5, view.height - 370)
            contentHeight: unlocked.height
            clip: true

            Column {
                id: unlocked

                width: parent.width
                spacing: Theme.gap

                Unlocked {
                    title: "New troops"
                    model: view.vm.UnlockedTroopList
                    delegate: RewardCard {
                        required property var row

                        height: 92
                        by: "TroopTypeEnumToPortraitSprite"
                        value: row.TroopType
                    }
                }
                Unlocked {
                    title: "Buildings"
                    model: view.vm.UnlockedBuildingList
                    delegate: RewardCard {
                        required property var row

                        by: "KeyValueToParcelBuildingSprite"
                        value: [row.ParcelBuildingType, row.BuildingLevel]
                        chosen: row.IsNewBuilding
                        text: row.IsNewBuilding ? "New!" : "Level " + row.BuildingLevel
                    }
                }
                Unlocked {
                    title: "You can build more"
                    model: view.vm.BuildingCountsAddedList
                    delegate: RewardCard {
                        required property var row

                        height: 92
                        by: "KeyValueToParcelBuildingSprite"
                        value: [row.ParcelBuildingType, row.BuildingLevel]
                        amount: "+" + row.Count
                    }
                }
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
