import QtQuick

View {
    id: view

    readonly property bool isWaiting: vm.TimeUntilNextCitizenText === "CLAIM!"

    Popup {
        icon: view.vm.JustWatchedAd ? "two-coins" : "meeple"
        tint: view.vm.JustWatchedAd ? Theme.gold : Theme.build
        title: view.vm.JustWatchedAd ? "More taxes!" : view.vm.CantGenerateCitizens ? "No room left"
             : view.isWaiting ? "At the gate" : "On the way"
        onClosed: view.vm.OnOkButtonPressed()

        GameText {
            width: parent.width
            horizontalAlignment: Text.AlignHCenter
            text: view.vm.JustWatchedAd ? "Your citizens pay more for " + view.vm.TaxBoostTimeLeftText + "."
                : view.vm.CantGenerateCitizens ? "Every citizen needs a home. Build another house, or upgrade one."
                : view.isWaiting ? "A citizen waits for your welcome." : "The next citizen arrives in " + view.vm.TimeUntilNextCitizenText + "."
        }
        SlabButton {
            anchors.horizontalCenter: parent.horizontalCenter
            wide: true
            text: "OK"
            onClicked: view.vm.OnOkButtonPressed()
        }
    }
}
