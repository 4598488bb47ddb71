import QtQuick

// Clouds that gather until they hide everything below them, and part again.
Item {
    id: banks

    property real away: 1 // from the middle to the sides
    signal gathered()
    signal parted()

    function gather(quickly) {
        gathering.duration = quickly ? 450 : 700;
        gathering.restart();
    }
    function part(quickly) {
        gathering.stop();
        away = 0;
        parting.pace = quickly ? 0.5 : 1;
        parting.restart();
    }
    function leave() {
        gathering.stop();
        parting.stop();
        away = 1;
    }

    visible: away < 1
    clip: true

    // A picture: the round corners of so many rectangles would be thousands of points, anew for each step.
    component Puff: Image {
        property string tone

        height: width
        source: Theme.icon("puff-" + tone)
        sourceSize: Qt.size(192, 192)
        mipmap: true
    }

    Repeater {
        model: 2

        Rectangle {
            id: bank

            required property int index
            readonly property int side: index ? 1 : -1

            width: banks.width / 2
            height: banks.height
            x: width * index + side * banks.away * width * 1.6

            // The puffs at its edge, and their shade.
            Repeater {
                model: 20

                Puff {
                    required property int index
                    readonly property bool isShade: index >= 10

                    z: isShade ? -1 : 0
                    tone: isShade ? "shade" : "white"
                    width: bank.height * [0.17, 0.12, 0.2, 0.14][(index + bank.index) % 4]
                    x: (bank.index ? 0 : bank.width) - width / 2 - (isShade ? bank.side * width * 0.16 : 0)
                    y: bank.height * (index % 10) / 9 - height / 2 + (isShade ? width * 0.12 : 0)
                }
            }
            // Else it would be a white wall.
            Repeater {
                model: 14

                Puff {
                    required property int index

                    tone: index % 2 ? "white" : "light"
                    width: bank.height * (0.12 + index % 3 * 0.04)
                    x: bank.width * (0.1 + index * 0.37 % 0.8) - width / 2
                    y: bank.height * (index * 0.29 % 1) - height / 2
                }
            }
        }
    }
    NumberAnimation {
        id: gathering

        target: banks
        property: "away"
        from: 1
        to: 0
        duration: 700
        easing.type: Easing.InOutCubic
        onFinished: banks.gathered()
    }
    SequentialAnimation {
        id: parting

        property real pace: 1

        PauseAnimation { duration: Theme.slow * parting.pace }
        NumberAnimation { target: banks; property: "away"; to: 1; duration: 1200 * parting.pace; easing.type: Easing.InOutCubic }
        onFinished: banks.parted()
    }
}
