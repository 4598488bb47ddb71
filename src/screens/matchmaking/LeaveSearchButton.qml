import QtQuick

// Comes when a search takes long: whoever has no patience can go, also without a back button on the device.
SlabButton {
    id: button

    anchors.left: parent.left
    anchors.bottom: parent.bottom
    anchors.margins: Theme.margin
    wide: true
    width: 56
    enabled: opacity > 0
    icon: "return-arrow"
    tint: Theme.map

    SequentialAnimation on opacity {
        running: button.visible
        PropertyAction { value: 0 }
        PauseAnimation { duration: 3000 }
        NumberAnimation { to: 1; duration: Theme.slow }
    }
}
