import QtQuick

View {
    id: view

    Popup {
        icon: "two-coins"
        tint: Theme.gold
        title: "Taxes are in!"
        onClosed: view.vm.OnExitButtonPressed()

        Item {
            width: parent.width
            height: 96

            Rays { anchors.centerIn: parent; width: 150; height: 150 }
            Title {
                anchors.centerIn: parent
                outlined: true
                font.pixelSize: 46
                color: Theme.gold
                text: Adapters.IntToNumberString(view.vm.GoldAmount)
            }
        }
        GameText {
            width: parent.width
            horizontalAlignment: Text.AlignHCenter
            text: "Your citizens have paid while you were away."
                + (view.vm.IsBoosted ? "" : " Boost, and they pay more for four hours. Then collect this gold in your hall.")
        }
        Row {
            width: parent.width
            spacing: Theme.gap

            SlabButton {
                width: (parent.width - parent.spacing) / 2
                wide: true
                text: "Collect"
                usable: !view.vm.HasCollected
                onClicked: view.vm.CollectTaxes()
            }
            SlabButton {
                width: (parent.width - parent.spacing) / 2
                wide: true
                icon: "clapperboard"
                tint: Theme.magic
                text: view.vm.IsBoosted ? "Boosted" : "Boost"
                usable: !view.vm.HasCollected && !view.vm.IsBoosted
                onClicked: view.vm.WatchAd()
            }
        }
    }
}
