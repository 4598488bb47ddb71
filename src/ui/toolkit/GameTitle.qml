import QtQuick

// The name of the game, drawn: golden letters on an arc, with a ribbon below.
Item {
    id: root

    property real size: 100 // of the upper letters

    implicitWidth: upper.width
    implicitHeight: size * 1.75

    // One letter, with a thick edge that is deeper below, and a lower half in shade.
    component Letter: Item {
        id: letter

        property string text
        property real size
        property color bright: "#ffe38a"
        property color deep: "#f7a928"
        readonly property real edge: size / 15

        component Glyph: Text {
            textFormat: Text.PlainText
            text: letter.text
            font.family: Theme.titleFont
            font.pixelSize: letter.size
        }
        width: face.implicitWidth
        height: face.implicitHeight

        Repeater {
            model: 13
            delegate: Glyph {
                required property int index
                readonly property real angle: index * Math.PI / 4

                x: index < 8 ? Math.cos(angle) * letter.edge : (index - 10) * letter.edge / 2.2
                y: index < 8 ? Math.sin(angle) * letter.edge : letter.edge * 2
                color: Theme.ink
            }
        }
        Glyph {
            id: face

            color: letter.bright
        }
        Item {
            y: letter.height * 0.52
            width: letter.width
            height: letter.height - y
            clip: true

            Glyph {
                y: -parent.y
                color: letter.deep
            }
        }
    }

    Row {
        id: upper

        anchors.horizontalCenter: parent.horizontalCenter
        spacing: root.size / 30

        Repeater {
            model: ["V", "e", "y", "r", "a"]
            delegate: Letter {
                required property int index
                required property string modelData

                text: modelData
                size: root.size
                rotation: (index - 2) * 5
                transform: Translate { y: (index - 2) * (index - 2) * root.size / 28 }
            }
        }
    }
    Item {
        id: ribbon

        anchors.horizontalCenter: parent.horizontalCenter
        y: root.size * 1.12
        width: root.size * 2.35
        height: root.size * 0.52

        Repeater {
            model: 2
            delegate: Rectangle {
                required property int index

                x: index ? ribbon.width - width * 0.62 : -width * 0.38
                y: ribbon.height * 0.2
                width: ribbon.height * 0.9
                height: ribbon.height * 0.9
                radius: 4
                rotation: index ? 6 : -6
                color: Qt.darker(Theme.battle, 1.35)
                border.color: Theme.ink
                border.width: 3
            }
        }
        Rectangle {
            anchors.fill: parent
            radius: 7
            border.color: Theme.ink
            border.width: 3
            gradient: Gradient {
                GradientStop { position: 0; color: Qt.lighter(Theme.battle, 1.12) }
                GradientStop { position: 1; color: Theme.battle }
            }
        }
        Row {
            anchors.centerIn: parent
            spacing: root.size / 24

            Repeater {
                model: ["R", "e", "a", "l", "m", "s"]
                delegate: Letter {
                    required property string modelData

                    text: modelData
                    size: root.size * 0.42
                    bright: "white"
                    deep: Theme.paper
                }
            }
        }
    }
}
