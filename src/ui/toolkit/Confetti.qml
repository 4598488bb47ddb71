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
            // Always the same rain, evenly spread.
            readonly property real spread: index * 0.618 % 1
            readonly property real pace: index * 0.382 % 1

            x: spread * root.width
            y: -20
            width: 9 + 5 * pace
            height: 6 + 5 * spread
            radius: 2
            color: [Theme.gold, Theme.battle, Theme.map, Theme.go, Theme.magic][index % 5]

            SequentialAnimation {
                running: root.running
                PauseAnimation { duration: 900 * piece.pace }
                ParallelAnimation {
                    NumberAnimation { target: piece; property: "y"; from: -20; to: root.height + 20; duration: 2200 + 1400 * piece.spread; easing.type: Easing.InQuad }
                    NumberAnimation { target: piece; property: "x"; to: piece.spread * root.width + 80 * (piece.pace - 0.5); duration: 3000; easing.type: Easing.InOutSine }
                    NumberAnimation { target: piece; property: "rotation"; from: 0; to: 900 * (piece.pace - 0.5) + 400; duration: 3000 }
                }
            }
        }
    }
}
