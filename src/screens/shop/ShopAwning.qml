import QtQuick

// The striped cloth over the shop, with its name and the way out.
Item {
    id: root

    property string title

    signal closed

    readonly property int stripes: 2 * Math.round(width / 110) + 1
    readonly property real one: width / stripes

    implicitHeight: 72

    Repeater {
        model: root.stripes

        Item {
            id: stripe

            required property int index
            readonly property color cloth: index % 2 ? Theme.paper : Theme.magic

            x: index * root.one
            width: root.one + 0.5
            height: root.height

            Rectangle {
                y: parent.height - height + 4
                width: parent.width
                height: width * 0.7
                radius: width / 2
                color: "#402b2140"
            }
            Rectangle {
                y: parent.height - height
                width: parent.width
                height: width * 0.7
                radius: width / 2
                color: Qt.darker(stripe.cloth, 1.12)
            }
            Rectangle {
                width: parent.width
                height: parent.height - root.one * 0.35
                gradient: Gradient {
                    GradientStop { position: 0; color: Qt.lighter(stripe.cloth, 1.08) }
                    GradientStop { position: 1; color: Qt.darker(stripe.cloth, 1.12) }
                }
            }
        }
    }
    Rectangle {
        anchors.horizontalCenter: parent.horizontalCenter
        y: 2
        width: name.width + 56
        height: 46
        radius: 16
        color: Theme.paper
        border.color: Theme.ink
        border.width: 3

        KeepClear { anchors.fill: parent }
        Title {
            id: name

            anchors.centerIn: parent
            font.pixelSize: 30
            text: root.title
        }
    }
    CloseButton {
        anchors.right: parent.right
        anchors.rightMargin: Theme.margin - 6
        y: 6
        scale: 1.15
        onClicked: root.closed()

        KeepClear { anchors.fill: parent }
    }
}
