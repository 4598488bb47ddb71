import QtQuick

View {
    id: view

    Popup {
        title: view.vm.PrizePopupVisible ? view.vm.PrizePopupTitle : view.vm.Title
        icon: "hourglass"
        tint: Theme.map
        explains: true
        onClosed: view.vm.OnExitButtonPressed()
        onAsked: view.vm.OnPrizeInfoButtonPressed()

        GameText {
            width: parent.width
            visible: !view.vm.PrizePopupVisible
            horizontalAlignment: Text.AlignHCenter
            text: view.vm.Description
        }
        TimerCard {
            anchors.horizontalCenter: parent.horizontalCenter
            width: parent.width
            visible: view.vm.ShowCounterBar
            tint: Theme.map
            text: view.vm.MaxTimeFeathers > 0 ? Texts.of("Events.RiRaze.Feathers", [view.vm.TimeFeathersCollected, view.vm.MaxTimeFeathers])
                : view.vm.TimeFeathersCollected
            value: view.vm.MaxTimeFeathers > 0 ? view.vm.TimeFeathersCollected / view.vm.MaxTimeFeathers : 1
        }
        CardFlow {
            id: prizes

            Repeater {
                model: view.vm.Prizes
                delegate: RewardCard {
                    required property var modelData
                    required property int index

                    width: prizes.side
                    by: "ItemToResourceSprite"
                    value: modelData[0]
                    amount: modelData[1] ?? ""
                    text: Texts.of("ItemTypeEnum." + modelData[0])
                    chosen: view.vm.SelectedSlot === index + 1
                    hasInfo: true
                    onClicked: view.vm.PrizePopupVisible ? view.vm.OnSelectPrize(index + 1) : infoClicked()
                    onInfoClicked: view.vm.OnPrizeInfoPressed(index + 1)
                }
            }
        }
        SlabButton {
            anchors.horizontalCenter: parent.horizontalCenter
            visible: view.vm.PrizePopupVisible
            usable: view.vm.SelectedSlot > 0
            text: Texts.of("Events.RiRaze.Take")
            onClicked: view.vm.OnClaimButtonPressed()
        }
    }
    Popup {
        visible: view.vm.InfoPopupVisible
        title: Texts.of("Events.RiRaze.Info.Title")
        onClosed: view.vm.OnInfoPopupExitButtonPressed()

        GameText {
            width: parent.width
            horizontalAlignment: Text.AlignHCenter
            text: Texts.of("Events.RiRaze.Info.Text")
        }
    }
    ItemInfoPopup { vm: view.vm.PlayerInventoryEntryInfoPopupViewModel }
}
