import QtQuick

// The island of the start screens: clouds pass, a flag waves, chimneys smoke. With `named` the game's name stands
// above it.
Rectangle {
    id: root

    property bool named: false

    anchors.fill: parent
    color: Theme.sky
    clip: true

    component Cloud: Item {
        id: cloud

        property real from: 0 // where on its way it begins
        property int seconds: 60

        width: 220
        height: 70

        Repeater {
            model: [[0, 30, 220, 40], [28, 8, 84, 58], [86, -10, 96, 78], [150, 16, 54, 50]]
            delegate: Rectangle {
                required property var modelData

                x: modelData[0]
                y: modelData[1]
                width: modelData[2]
                height: modelData[3]
                radius: height / 2
                color: "#f4fbff"
            }
        }
        SequentialAnimation on x {
            running: cloud.visible
            NumberAnimation { from: (cloud.parent.width + 240) * cloud.from - 240; to: cloud.parent.width; duration: 1000 * cloud.seconds * (1 - cloud.from) }
            NumberAnimation { loops: Animation.Infinite; from: -240; to: cloud.parent.width; duration: 1000 * cloud.seconds }
        }
    }
    // Rises and thins out, again and again.
    component Smoke: Repeater {
        id: smoke

        property real startX
        property real startY

        model: 4
        delegate: Rectangle {
            id: puff

            required property int index
            property real age: 0

            x: smoke.startX + 26 * age * age - width / 2
            y: smoke.startY - 110 * age - height / 2
            width: 16 + 34 * age
            height: width
            radius: width / 2
            color: "white"
            opacity: 0.75 * (1 - age) * Math.min(1, age * 6)

            SequentialAnimation on age {
                running: puff.visible
                PauseAnimation { duration: puff.index * 900 }
                NumberAnimation { loops: Animation.Infinite; from: 0; to: 1; duration: 3600 }
            }
        }
    }

    Image {
        id: picture

        anchors.fill: parent
        fillMode: Image.PreserveAspectCrop
        source: root.visible ? "qrc:/pictures/welcome.jpg" : "" // 8 MB while it is there
    }
    // In points of the picture, which is 1080 wide and 1920 high.
    Item {
        x: root.width / 2
        y: root.height / 2
        scale: Math.max(root.width / 1080, root.height / 1920)
        transformOrigin: Item.TopLeft

        Smoke { startX: -155; startY: -52 }
        Smoke { startX: 373; startY: -186 }
        Item {
            id: flag

            property real time: 0

            function _rise(strip) { return Math.sin(time - strip * 0.55) * strip * 0.5 - strip * 1.6; }

            x: 3
            y: -422

            NumberAnimation on time { running: root.visible; from: 0; to: 2 * Math.PI; duration: 1700; loops: Animation.Infinite }

            Repeater {
                model: 12
                delegate: Rectangle {
                    required property int index
                    readonly property real slope: (flag._rise(index + 1) - y) / 6.5

                    x: index * 6.5
                    y: flag._rise(index)
                    width: 9.5 // the next one covers its end, whose edge is soft
                    height: 40 - index * 0.5
                    antialiasing: true
                    color: Qt.darker(Theme.battle, 1.08 + 0.13 * Math.sin(flag.time - index * 0.55))
                    transform: Matrix4x4 { matrix: Qt.matrix4x4(1, 0, 0, 0, slope, 1, 0, 0, 0, 0, 1, 0, 0, 0, 0, 1) }
                }
            }
        }
    }
    Cloud { y: root.height * 0.68; from: 0.25; seconds: 60 }
    Cloud { y: root.height * 0.57; from: 0.86; seconds: 85; scale: 0.7 }
    GameTitle {
        visible: root.named
        anchors.horizontalCenter: parent.horizontalCenter
        y: parent.height * 0.055
        size: Math.min(104, parent.width / 5)
    }
}
