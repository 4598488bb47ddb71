import QtQuick

// How many of something, between less and more. Held buttons go faster the longer.
Row {
    id: root

    required property int amount
    property bool less: amount > 0
    property bool more: true
    property var holdSteps: [{ startTime: 0.4, eventFires: 1, iterationSpeed: 0.12 }, { startTime: 2, eventFires: 1, iterationSpeed: 0.04 }]

    signal added
    signal removed

    component Step: SlabButton {
        width: 64
        height: 60
        wide: true
        tint: Theme.map
        holdSteps: root.holdSteps
    }

    spacing: Theme.gap

    Step {
        icon: "minus"
        usable: root.less
        onClicked: root.removed()
    }
    Title {
        width: 110
        height: 60
        horizontalAlignment: Text.AlignHCenter
        verticalAlignment: Text.AlignVCenter
        font.pixelSize: 42
        fontSizeMode: Text.HorizontalFit
        text: Adapters.IntToNumberString(root.amount)
    }
    Step {
        icon: "plus"
        usable: root.more
        onClicked: root.added()
    }
}
