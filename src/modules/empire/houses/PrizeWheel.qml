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

        Canvas {
            anchors.fill: parent
            renderStrategy: Canvas.Immediate
            onWidthChanged: requestPaint()
            onPaint: {
                const context = getContext("2d"), middle = width / 2, rim = middle - 4;
                const tints = [Theme.gold, Theme.battle, Theme.map, Theme.go, Theme.gold, Theme.magic, Theme.map, Theme.build];
                context.reset();
                for (let i = 0; i < 8; ++i) {
                    const from = (i * 45 - 112.5) * Math.PI / 180;
                    context.beginPath();
                    context.moveTo(middle, middle);
                    context.arc(middle, middle, rim, from, from + Math.PI / 4);
                    context.closePath();
                    context.fillStyle = Qt.lighter(tints[i], i % 2 ? 1.15 : 1.45);
                    context.fill();
                    context.lineWidth = 3;
                    context.strokeStyle = Theme.ink;
                    context.stroke();
                }
                context.beginPath();
                context.arc(middle, middle, rim, 0, 2 * Math.PI);
                context.lineWidth = 8;
                context.stroke();
            }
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
        Repeater { // lamps on the rim
            model: 16
            delegate: Item {
                required property int index

                x: wheel.width / 2
                y: wheel.height / 2
                rotation: index * 22.5

                Rectangle {
                    x: -4
                    y: -wheel.height / 2
                    width: 8
                    height: 8
                    radius: 4
                    color: index % 2 ? "#fff3b0" : "white"
                    border.color: Theme.ink
                    border.width: 1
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
