import QtQuick

// Coloured paper that rains over a screen once, when it appears. It takes no touches.
Item {
    id: root

    property bool running: visible
    property int count: 44

    anchors.fill: parent

    Repeater {
        model: root.count
        delegate: Rectangle {
            id: piece

            required property int index
            // Always the same rain, evenly spread over the width and over the time.
            readonly property real spread: index * 0.7549 % 1
            readonly property real pace: index * 0.5698 % 1

            property real age: -1 // from 0 to 1 it falls

            x: spread * root.width + 70 * Math.sin(age * 6 + index)
            y: age * (root.height + 30) - 20
            visible: age >= 0 && age < 1
            rotation: age * 900 * (pace + 0.3)
            width: 9 + 5 * pace
            height: 6 + 5 * spread
            radius: 2
            color: [Theme.gold, Theme.battle, Theme.map, Theme.go, Theme.magic][index % 5]

            SequentialAnimation on age {
                running: root.running
                PauseAnimation { duration: 1200 * piece.pace }
                NumberAnimation { from: 0; to: 1; duration: 2400 + 1600 * piece.spread; easing.type: Easing.InSine }
            }
        }
    }
}
