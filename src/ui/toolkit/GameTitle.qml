import QtQuick

// The name of the game, drawn: golden letters on an arc, with a ribbon below.
Item {
    id: root

    property real size: 100 // of the upper letters

    implicitWidth: upper.width
    implicitHeight: size * 1.75

    Row {
        id: upper

        anchors.horizontalCenter: parent.horizontalCenter
        spacing: root.size / 30

        Repeater {
            model: ["V", "e", "y", "r", "a"]
            delegate: TitleLetter {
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
                delegate: TitleLetter {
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
