import QtQuick

// Shows an ad for something. Without one it looks for another.
SlabButton {
    id: root

    required property var vm

    wide: true
    icon: vm.WaitingForAd ? "hourglass" : vm.AdNotFound ? "clockwise-rotation" : "clapperboard"
    tint: Theme.magic
    usable: !vm.WaitingForAd && !vm.AdNotFound
    onRefused: vm.AdNotFound ? vm.OnRetryButtonPressed() : root.clicked()
    price: PriceTag {
        icon: ""
        text: root.vm.WaitingForAd ? "Looking for an ad" : root.vm.AdNotFound ? "No ad: try again" : "Watch an ad"
    }
}
