import QtQuick

// How many of something: the buttons beside the number go on while they are held.
Row {
    id: root

    property alias amount: number.text
    property bool canTake: true
    property bool canAdd: true

    signal taken
    signal added

    component Step: SlabButton {
        width: 64
        height: 60
        wide: true
        tint: Theme.map
        holdSteps: [{ startTime: 0.4, eventFires: 1, iterationSpeed: 0.12 }, { startTime: 2, eventFires: 1, iterationSpeed: 0.04 }]
    }

    spacing: Theme.gap

    Step {
        icon: "minus"
        usable: root.canTake
        onClicked: root.taken()
    }
    Title {
        id: number

        width: 96
        height: 60
        horizontalAlignment: Text.AlignHCenter
        verticalAlignment: Text.AlignVCenter
        font.pixelSize: 42
    }
    Step {
        icon: "plus"
        usable: root.canAdd
        onClicked: root.added()
    }
}
