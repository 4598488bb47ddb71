import QtQuick

// A cauldron that boils over until the potion comes out of it.
Item {
    id: root

    property bool running: false
    property int potion // its kind

    anchors.fill: parent
    visible: opacity > 0
    opacity: running ? 1 : 0
    Behavior on opacity { NumberAnimation { duration: Theme.calm } }

    Rectangle {
        anchors.fill: parent
        color: Theme.ink
        opacity: 0.82
    }
    Touch { anchors.fill: parent; enabled: root.running }

    Repeater { // what rises from it
        model: 36
        delegate: Rectangle {
            id: bubble

            required property int index
            // Always the same ones, evenly spread.
            readonly property real spread: index * 0.7549 % 1
            readonly property real pace: index * 0.5698 % 1

            property real age: -1 // from 0 to 1 it rises

            x: cauldron.x + cauldron.width * (0.5 + (spread - 0.5) * (0.7 + 1.6 * age)) + 14 * Math.sin(age * 9 + index) - width / 2
            y: cauldron.y + 40 - age * root.height * (0.25 + 0.3 * pace)
            visible: age >= 0 && age < 1
            opacity: Math.min(1, 4 * (1 - age)) * 0.9
            width: (12 + 26 * pace) * (0.5 + age)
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
                loops: Animation.Infinite
                PauseAnimation { duration: 700 * bubble.pace }
                NumberAnimation { from: 0; to: 1; duration: 700 + 600 * bubble.spread; easing.type: Easing.OutSine }
            }
        }
    }
    Rays {
        anchors.centerIn: flask
        width: 340
        height: 340
        tint: Theme.magic
        opacity: flask.scale
    }
    Medal {
        id: cauldron

        anchors.horizontalCenter: parent.horizontalCenter
        y: parent.height * 0.56
        width: 168
        height: 168
        border.width: 6
        icon: "cauldron"
        tint: Theme.magic
        transformOrigin: Item.Bottom

        SequentialAnimation on rotation {
            running: root.running
            loops: Animation.Infinite
            NumberAnimation { from: -4; to: 4; duration: 90 }
            NumberAnimation { from: 4; to: -4; duration: 90 }
        }
    }
    SpriteImage {
        id: flask

        anchors.horizontalCenter: parent.horizontalCenter
        y: cauldron.y - 60 - 90 * scale
        width: 130
        height: 130
        scale: 0
        by: "ItemToResourceSprite"
        value: root.potion

        SequentialAnimation on scale {
            running: root.running
            PropertyAction { value: 0 }
            PauseAnimation { duration: 900 }
            NumberAnimation { to: 1; duration: 500; easing.type: Easing.OutBack }
        }
    }
}
