import QtQuick

// A band with folded ends, for what is new or has been reached.
Item {
    id: root

    property string text
    property string icon
    property color tint: Theme.magic
    property bool large: false // the title of a page
    property real widest: 10000

    readonly property int _fold: large ? 20 : 9

    implicitWidth: Math.min(widest, label.implicitWidth + (icon ? height : 0) + (large ? 48 : 20) + 2 * _fold)
    implicitHeight: large ? 48 : 22

    Repeater {
        model: 2
        Rectangle { // the ends, behind it and a little lower
            required property int index

            x: index === 0 ? 0 : root.width - width
            y: root.height * 0.22
            width: 2 * root._fold
            height: root.height
            radius: 3
            color: Qt.darker(root.tint, 1.35)
            border.color: Theme.ink
            border.width: root.large ? 3 : 2
        }
    }
    Rectangle {
        x: root._fold
        width: root.width - 2 * x
        height: root.height
        radius: 4
        color: root.tint
        border.color: Theme.ink
        border.width: root.large ? 3 : 2

        Row {
            anchors.centerIn: parent
            spacing: 4

            Icon {
                visible: root.icon !== ""
                anchors.verticalCenter: parent.verticalCenter
                width: root.height - 6
                height: width
                name: root.icon
            }
            Title {
                id: label

                anchors.verticalCenter: parent.verticalCenter
                width: Math.min(implicitWidth, root.widest - 2 * root._fold - (root.icon ? root.height : 0) - 8)
                fontSizeMode: Text.HorizontalFit
                minimumPixelSize: 10
                outlined: root.large
                color: "white"
                font.pixelSize: root.large ? 26 : 14
                text: root.text
            }
        }
    }
}
