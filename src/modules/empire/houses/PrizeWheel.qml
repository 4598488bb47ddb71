import QtQuick

// Eight prizes around a hub, and a pointer above them.
Item {
    id: root

    required property var prizes // of each slot its kind and how many
    property real angle: 0       // in degrees, to the left

    implicitWidth: 320
    implicitHeight: width + 18

    Item {
        id: wheel

        y: 18
        width: root.width
        height: width
        rotation: -root.angle

        Image {
            anchors.fill: parent
            source: Theme.icon("prize-wheel")
            sourceSize: Qt.size(640, 640)
        }
        Repeater {
            model: root.prizes
            delegate: Item {
                required property int index
                required property var modelData

                x: wheel.width / 2
                y: wheel.height / 2
                rotation: index * 45

                SpriteImage {
                    id: picture

                    x: -width / 2
                    y: -wheel.height * 0.44
                    width: wheel.width * 0.17
                    height: width
                    by: "ItemToResourceSprite"
                    value: modelData[0]
                }
                Title {
                    x: -width / 2
                    y: picture.y + picture.height - 2
                    font.pixelSize: Math.round(wheel.width * 0.055)
                    text: modelData[1] > 0 ? Adapters.IntToCondensedNumberString(modelData[1]) : ""
                }
            }
        }
    }
    Medal {
        anchors.centerIn: wheel
        width: root.width * 0.2
        height: width
        border.width: 4
        icon: "round-star"
        tint: Theme.gold
    }
    Rectangle { // the pointer
        anchors.horizontalCenter: parent.horizontalCenter
        y: 8
        width: 26
        height: 26
        rotation: 45
        radius: 4
        color: Theme.battle
        border.color: Theme.ink
        border.width: 3
    }
}
