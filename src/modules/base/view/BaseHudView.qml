import QtQuick
import Game.Engine

View {
    id: view

    function shows(button) { return vm.OnlyButtons.length === 0 || vm.OnlyButtons.includes(button); }

    AndroidBackButtonHandler {
        visible: view.shows("World")
        removeOnInvoke: false
        onBackButtonFire: view.vm.WorldButton.OnWorldButtonPressed()
    }
    SafeZone {
        UserProfileButton {
            visible: view.shows("Profile")
            vm: view.vm.ProfileButton
        }
        Row {
            id: row

            z: 1 // what points at its buttons lies over the shop's
            readonly property real side: Math.min(84, (view.width - 2 * Theme.margin - 4 * spacing) / 5)

            anchors.horizontalCenter: parent.horizontalCenter
            anchors.bottom: parent.bottom
            anchors.bottomMargin: Theme.margin
            spacing: Theme.gap

            WorldButtonView {
                visible: view.shows("World")
                vm: view.vm.WorldButton
                width: row.side
            }
            SlabButton {
                visible: view.shows("Barracks") && view.vm.BarracksButton.BarracksButtonActive
                width: row.side
                icon: "barracks"
                tint: Theme.battle
                text: "Recruit"
                onClicked: view.vm.BarracksButton.OnBarracksPressed()

                AlertIconView {
                    vm: view.vm.BarracksButton.BarracksButtonAlertIcon
                    anchors.horizontalCenter: parent.right
                    anchors.horizontalCenterOffset: -6
                    y: -8
                }
            }
            SlabButton {
                visible: view.shows("Items")
                width: row.side
                icon: "knapsack"
                tint: Theme.wood
                text: "Bag"
                onClicked: view.vm.OnItemsPressed()

                AlertIconView {
                    vm: view.vm.InventoryButtonAlertIcon
                    anchors.horizontalCenter: parent.right
                    anchors.horizontalCenterOffset: -6
                    y: -8
                }
            }
            ObjectiveButton {
                visible: view.shows("Objectives")
                width: row.side
                vm: view.vm.ObjectiveButton
            }
            SlabButton {
                visible: view.shows("Build")
                width: row.side
                icon: "hammer-drop"
                tint: Theme.build
                text: "Build"
                onClicked: view.vm.BuildButton.OnBuildButtonPressed()

                AlertIconView {
                    vm: view.vm.BuildButton.BuildButtonAlertIcon
                    anchors.horizontalCenter: parent.right
                    anchors.horizontalCenterOffset: -6
                    y: -8
                }
            }
        }
        ShopButton {
            visible: view.shows("Shop")
            width: row.side * 0.86
            height: implicitHeight * 0.86
            anchors.right: row.right
            anchors.bottom: row.top
            anchors.bottomMargin: Theme.gap
            vm: view.vm.ShopButton
        }
    }
}
