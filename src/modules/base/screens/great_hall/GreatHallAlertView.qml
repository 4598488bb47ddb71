import QtQuick

View {
    id: view

    Popup {
        icon: view.vm.JustWatchedAd ? "two-coins" : "meeple"
        tint: view.vm.JustWatchedAd ? Theme.gold : Theme.build
        title: view.vm.JustWatchedAd ? "More taxes!" : view.vm.CantGenerateCitizens ? "No room left" : "On the way"
        onClosed: view.vm.OnOkButtonPressed()

        GameText {
            width: parent.width
            horizontalAlignment: Text.AlignHCenter
            text: view.vm.JustWatchedAd ? "Your citizens pay more for " + view.vm.TaxBoostTimeLeftText + "."
                : view.vm.CantGenerateCitizens ? "Every citizen needs a home. Build another house, or upgrade one."
                : "The next citizen arrives in " + view.vm.TimeUntilNextCitizenText + "."
        }
        SlabButton {
            anchors.horizontalCenter: parent.horizontalCenter
            wide: true
            text: "Okay"
            onClicked: view.vm.OnOkButtonPressed()
        }
    }
}
