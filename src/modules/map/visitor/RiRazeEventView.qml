import QtQuick

Panel {
    id: view

    required property var vm

    implicitWidth: 420
    implicitHeight: body.height + 2 * padding

    Column {
        id: body

        width: parent.width
        spacing: Theme.gap

        Row {
            width: parent.width
            spacing: Theme.gap

            Medal { id: medal; width: 56; height: 56; icon: "hourglass"; tint: Theme.map }
            GameText {
                width: parent.width - medal.width - parent.spacing
                wrapMode: Text.WordWrap
                text: view.vm.Description
            }
        }
        TimerCard {
            width: parent.width
            visible: view.vm.IsCollectionBarVisible
            tint: Theme.map
            text: Texts.of("Events.RiRaze.Feathers", [view.vm.TimeFeathersCollected, view.vm.MaxTimeFeathers])
            value: view.vm.MaxTimeFeathers > 0 ? view.vm.TimeFeathersCollected / view.vm.MaxTimeFeathers : 1
        }
        SlabButton {
            anchors.horizontalCenter: parent.horizontalCenter
            visible: view.vm.IsPrizeButtonVisible
            text: view.vm.ClaimButtonText
            onClicked: view.vm.OnClaimButtonPressed()
        }
        SlabButton {
            anchors.horizontalCenter: parent.horizontalCenter
            visible: view.vm.IsActivateButtonVisible || view.vm.IsCollectionBarVisible
            tint: Theme.map
            text: Texts.of("Events.RiRaze.View")
            onClicked: view.vm.OnViewPopupButtonPressed()
        }
    }
}
