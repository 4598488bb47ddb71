import QtQuick

// Clouds that hide everything below them for a moment, and part.
Item {
    id: banks

    property real away: 0 // from the middle to the sides
    signal parted()

    function part() { parting.restart(); }

    visible: parting.running
    clip: true

    Repeater {
        model: 2

        Rectangle {
            id: bank

            required property int index
            readonly property int side: index ? 1 : -1

            width: banks.width / 2
            height: banks.height
            x: width * index + side * banks.away * width * 1.6

            // The puffs at its edge.
            Repeater {
                model: 10

                Rectangle {
                    required property int index

                    width: bank.height * [0.17, 0.12, 0.2, 0.14][(index + bank.index) % 4]
                    height: width
                    radius: width / 2
                    x: (bank.index ? 0 : bank.width) - width / 2
                    y: bank.height * index / 9 - height / 2
                }
            }
        }
    }
    SequentialAnimation {
        id: parting

        PropertyAction { target: banks; property: "away"; value: 0 }
        PauseAnimation { duration: Theme.slow }
        NumberAnimation { target: banks; property: "away"; to: 1; duration: 1200; easing.type: Easing.InOutCubic }
        onFinished: banks.parted()
    }
}
