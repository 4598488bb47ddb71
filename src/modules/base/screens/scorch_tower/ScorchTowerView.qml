import QtQuick

View {
    id: view

    Sheet {
        title: "Scorch Tower"
        subtitle: view.vm.IsActive ? "The fire thaws your defenses" : "The fire is out"
        by: "ParcelBuildingTypeToOwnSprite"
        value: "Bonfire"
        tint: view.vm.IsActive ? Theme.battle : Theme.idle
        onClosed: view.vm.OnExitButtonPressed()

        Column {
            id: column

            width: parent.width
            spacing: Theme.gap

            Item {
                width: parent.width
                height: 130

                Rays { visible: view.vm.IsActive; anchors.centerIn: fire; width: 170; height: 170; tint: Theme.build }
                Medal {
                    id: fire

                    anchors.centerIn: parent
                    width: 96
                    height: 96
                    icon: view.vm.IsActive ? "flame" : "wood-pile"
                    tint: view.vm.IsActive ? Theme.battle : Theme.idle

                    SequentialAnimation on scale {
                        running: view.isShown && view.vm.IsActive
                        loops: Animation.Infinite
                        NumberAnimation { from: 1; to: 1.06; duration: 420; easing.type: Easing.InOutQuad }
                        NumberAnimation { from: 1.06; to: 1; duration: 420; easing.type: Easing.InOutQuad }
                    }
                }
            }
            Title {
                width: parent.width
                horizontalAlignment: Text.AlignHCenter
                text: view.vm.IsActive ? "Burns for " + end.text : "It needs firewood"
            }
            Countdown { id: end; vm: view.vm; running: view.isShown }
            ResyncTimer { vm: view.vm; property: "IsActive"; running: view.isShown }
            Row {
                width: parent.width
                spacing: Theme.gap

                SlabButton {
                    width: (parent.width - parent.spacing) / 2
                    wide: true
                    icon: "wood-pile"
                    tint: Theme.build
                    text: "+" + view.vm.StandardDefenseHourCount + " hours"
                    usable: !view.vm.IsRefilling && view.vm.LogCount >= view.vm.LogsNeededToActivate
                    onClicked: view.vm.OnRefillButtonPressed()
                    onRefused: view.vm.OnRefillButtonPressed()
                    price: PriceTag {
                        by: "ItemToResourceSprite"
                        value: "FireWood"
                        owned: view.vm.LogCount
                        text: view.vm.LogsNeededToActivate
                        affordable: view.vm.LogCount >= view.vm.LogsNeededToActivate
                    }
                }
                SlabButton {
                    width: (parent.width - parent.spacing) / 2
                    wide: true
                    icon: "clapperboard"
                    tint: Theme.magic
                    text: "+" + view.vm.AdBoostHourCount + " hours"
                    usable: !view.vm.IsRefilling
                    onClicked: view.vm.OnAdButtonPressed()
                    price: PriceTag { icon: ""; text: "Watch an ad" }
                }
            }
        }
    }
}
