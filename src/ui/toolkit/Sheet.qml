import QtQuick
import Game.Engine

// A large panel that slides up from below: a menu, a building's page, a list.
Item {
    id: root

    default property alias content: body.data
    property string title
    property string subtitle
    property string icon
    property color tint: Theme.magic
    property real share: 0.72 // of the screen's height
    property alias header: tools.data

    signal closed

    anchors.fill: parent

    AndroidBackButtonHandler {
        removeOnInvoke: false
        onBackButtonFire: root.closed()
    }
    Scrim { onClicked: root.closed() }
    SafeArea { id: safe }
    ClearOfTap { id: clear; page: panel }
    Panel {
        id: panel

        width: Math.min(parent.width, 640)
        height: Math.round(root.height * root.share) + below
        anchors.horizontalCenter: parent.horizontalCenter
        y: root.height - height + Theme.radius + below
        transform: [slide, clear.way]

        readonly property int below: 200 // paper for a sheet that moves up

        Translate { id: slide }
        NumberAnimation { target: slide; property: "y"; from: panel.height; to: 0; running: root.visible; duration: Theme.slow; easing.type: Easing.OutCubic }

        Medal {
            id: medal

            visible: root.icon !== ""
            width: visible ? 48 : 0
            height: 48
            round: false
            icon: root.icon
            tint: root.tint
        }
        Column {
            x: medal.width ? medal.width + Theme.gap : 0
            width: parent.width - x - Theme.touch - tools.width - (tools.width ? 6 : 0)
            anchors.verticalCenter: medal.verticalCenter
            spacing: -4

            Title {
                width: parent.width
                font.pixelSize: 24
                fontSizeMode: Text.HorizontalFit
                minimumPixelSize: 16
                elide: Text.ElideRight
                text: root.title
            }
            GameText {
                width: parent.width
                visible: text !== ""
                elide: Text.ElideRight
                maximumLineCount: 1
                opacity: truncated ? 0 : 0.75 // half a sentence tells nothing
                font.pixelSize: 14
                fontSizeMode: Text.HorizontalFit
                minimumPixelSize: 12
                text: root.subtitle
            }
        }
        Row {
            id: tools

            anchors.right: parent.right
            anchors.rightMargin: Theme.touch
            height: 48
            spacing: Theme.gap
        }
        CloseButton {
            anchors.right: parent.right
            anchors.rightMargin: -6
            onClicked: root.closed()
        }
        Item {
            id: body

            anchors.fill: parent
            anchors.topMargin: 48 + Theme.gap
            anchors.bottomMargin: Theme.radius + root.height - safe.y - safe.height + panel.below
        }
    }
}
