import QtQuick

// Bubbles that rise over the screen while something brews. They take no touches.
Item {
    id: root

    property bool running: false

    anchors.fill: parent

    Repeater {
        model: 36
        delegate: Rectangle {
            id: bubble

            required property int index
            readonly property real spread: index * 0.7549 % 1
            readonly property real pace: index * 0.5698 % 1

            property real age: -1 // from 0 to 1 it rises

            x: spread * root.width + 18 * Math.sin(age * 9 + index) - width / 2
            y: root.height * (1.02 - age * (0.55 + 0.5 * pace))
            visible: age >= 0 && age < 1
            opacity: Math.min(1, 4 * (1 - age)) * 0.85
            width: (14 + 30 * pace) * (0.5 + age)
            height: width
            radius: width / 2
            color: [Theme.magic, Theme.map, Theme.go, "#f08cc8"][index % 4]
            border.color: "#c0ffffff"
            border.width: 2

            Rectangle { // where the light falls
                x: parent.width * 0.22
                y: x
                width: parent.width * 0.25
                height: width
                radius: width / 2
                color: "#d0ffffff"
            }
            SequentialAnimation on age {
                running: root.running
                PauseAnimation { duration: 900 * bubble.pace }
                NumberAnimation { from: 0; to: 1; duration: 1100 + 900 * bubble.spread; easing.type: Easing.OutSine }
            }
        }
    }
}
