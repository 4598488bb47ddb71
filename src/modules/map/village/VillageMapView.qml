import QtQuick

View {
    id: view

    readonly property bool isHeld: vm.Enemy.IsActive || vm.Owned.IsActive
    readonly property string kind: vm.Owned.IsActive ? (vm.IsImperialVillageUnlocked ? "Owned" : "OwnedEarly") : vm.Enemy.IsActive ? "Enemy"
                                 : !vm.Neutral.IsActive ? "Unclaimed" : vm.Neutral.IsGreatHallLevel4 ? "Neutral" : "TooEarly"

    Countdown { id: end; vm: view.vm; running: view.isShown && view.isHeld }
    Popup {
        title: Texts.of("MapVillage")
        icon: "village"
        tint: Theme.go
        explains: true
        onClosed: view.vm.OnExitButtonPressed()
        onAsked: view.vm.OnInfoButtonPressed()

        GameText {
            width: parent.width
            visible: view.vm.IsLoadingVillage
            horizontalAlignment: Text.AlignHCenter
            text: Texts.of(view.vm.IsCapturing ? "MapVillage.Capturing" : "MapVillage.Loading")
        }
        Column {
            width: parent.width
            visible: !view.vm.IsLoadingVillage
            spacing: Theme.gap

            Row {
                anchors.horizontalCenter: parent.horizontalCenter
                visible: view.isHeld
                spacing: Theme.gap

                SpriteImage {
                    width: 56
                    height: 56
                    by: "IntToEmpireSpritePicAdapter"
                    value: view.vm.OwningEmpireFlagId
                }
                Column {
                    anchors.verticalCenter: parent.verticalCenter

                    NameTitle { width: Math.min(implicitWidth, 210); text: view.vm.OwningEmpireName }
                    GameText { text: Texts.of("MapVillage.FreeIn", [end.text]) }
                }
            }
            GameText {
                width: parent.width
                horizontalAlignment: Text.AlignHCenter
                text: Texts.of("MapVillage." + view.kind)
            }
            SlabButton {
                anchors.horizontalCenter: parent.horizontalCenter
                visible: view.vm.Neutral.IsActive ? view.vm.Neutral.IsGreatHallLevel4 : view.vm.Enemy.IsActive && view.vm.Enemy.ShowDonateButton
                tint: view.vm.CanAfford ? Theme.go : Theme.idle
                text: Texts.of("MapVillage.Capture")
                onClicked: view.vm.OnDonateButtonPressed()
                price: PriceTag {
                    by: "ItemToResourceSprite"
                    value: view.vm.CaptureItem
                    text: view.vm.CaptureCost
                    affordable: view.vm.CanAfford
                }
            }
            SlabButton {
                anchors.horizontalCenter: parent.horizontalCenter
                visible: view.vm.Unclaimed.IsActive ? view.vm.Unclaimed.IsRequiredGreatHallLevel : view.vm.Enemy.IsActive && view.vm.Enemy.ShowFindEmpireButton
                tint: Theme.map
                text: Texts.of("MapVillage.FindEmpire")
                onClicked: view.vm.Unclaimed.OnFindEmpireButtonPressed()
            }
            SlabButton {
                anchors.horizontalCenter: parent.horizontalCenter
                visible: view.vm.Unclaimed.IsActive ? !view.vm.Unclaimed.IsRequiredGreatHallLevel
                       : view.vm.Neutral.IsActive ? !view.vm.Neutral.IsGreatHallLevel4
                                                  : view.vm.Enemy.IsActive && view.vm.Enemy.ShowViewObjectivesButton
                tint: Theme.map
                text: Texts.of("MapVillage.Objectives")
                onClicked: view.vm.Unclaimed.OnViewObjectivesButtonPressed()
            }
        }
    }
    Popup {
        visible: view.vm.IsInfoPopupVisible
        title: Texts.of("MapVillage.Info.Title")
        onClosed: view.vm.OnExitInfoPopupButtonPressed()

        GameText {
            width: parent.width
            horizontalAlignment: Text.AlignHCenter
            text: Texts.of("MapVillage.Info.Text")
        }
    }
}
