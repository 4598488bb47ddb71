import QtQuick

// Shows an ad for something. Without one it looks for another.
SlabButton {
    id: root

    required property var vm
    readonly property bool waits: vm.WaitingForAd || vm.IsWatching

    wide: true
    icon: waits ? "hourglass" : vm.AdNotFound ? "clockwise-rotation" : "clapperboard"
    tint: Theme.magic
    usable: !waits && !vm.AdNotFound
    onRefused: vm.AdNotFound ? vm.OnRetryButtonPressed() : root.clicked()
    price: PriceTag {
        icon: ""
        text: root.waits ? "Looking for an ad" : root.vm.AdNotFound ? "No ad: try again" : "Watch an ad"
    }
}
