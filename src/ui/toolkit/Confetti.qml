import QtQuick

// Coloured paper that bursts over a screen once, when it appears, and rains down. It takes no touches.
Item {
    id: root

    property bool running: visible
    property int count: 44

    property bool _wasSeen: false // none are cut for those that never burst

    anchors.fill: parent
    onVisibleChanged: if (visible) _wasSeen = true
    Component.onCompleted: if (visible) _wasSeen = true

    Repeater {
        model: root._wasSeen ? root.count : 0
        delegate: Rectangle {
            id: piece

            required property int index
            // Always the same burst, evenly spread over the width, and without any rows.
            function chance(step) {
                const many = 10000 * Math.sin((index + 1) * step);
                return many - Math.floor(many);
            }
            readonly property real spread: (index + chance(12.99)) / root.count
            readonly property real pace: chance(78.23)
            readonly property real delay: chance(37.72)
            readonly property real lift: 0.7 + 0.9 * pace

            property real age: -1 // from 0 to 1 it flies up and falls
            readonly property bool isSeen: root.visible

            onIsSeenChanged: if (!isSeen) age = -1 // else it would hang over the next page, be that a defeat

            // It bursts from a cloud, not from a point.
            x: 90 * (pace - 0.5) + root.width * (0.5 + 1.15 * (spread - 0.5) * (1 - Math.pow(1 - age, 3))) + 24 * Math.sin(age * 9 + index) * age
            y: 70 * (delay - 0.5) + root.height * (0.4 - lift * age + 2.25 * age * age)
            visible: age >= 0 && age < 1
            scale: Math.min(1, age * 14)
            rotation: age * 900 * (pace + 0.3)
            width: 9 + 5 * pace
            height: 6 + 5 * spread
            radius: 2
            color: [Theme.gold, Theme.battle, Theme.map, Theme.go, Theme.magic][index % 5]

            SequentialAnimation on age {
                running: root.running
                PauseAnimation { duration: 120 * piece.delay }
                NumberAnimation { from: 0; to: 1; duration: 2600 + 900 * piece.pace }
            }
        }
    }
}
