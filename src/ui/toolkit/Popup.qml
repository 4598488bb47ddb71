import QtQuick
import Game.Engine

// A small panel in the middle of the screen that grows from 90 %. Its content stands below the title.
Item {
    id: root

    default property alias content: body.data
    property string title
    property string icon
    property color tint: Theme.magic
    property bool closable: true
    property real widest: 420
    property bool explains: false // a button asks what all this is

    signal closed
    signal asked
    signal backPressed // also where it does not close the popup

    anchors.fill: parent

    AndroidBackButtonHandler {
        removeOnInvoke: false
        onBackButtonFire: {
            root.backPressed();
            if (root.closable) root.closed();
        }
    }
    Scrim { onClicked: if (root.closable) root.closed() }
    ClearOfTap { id: clear; page: panel; room: panel.y - Theme.margin }
    Panel {
        id: panel

        anchors.centerIn: parent
        transform: clear.way
        width: Math.min(root.widest, root.width - 2 * Theme.margin)
        height: Math.min(root.height - 2 * Theme.margin, column.height + 2 * padding)

        NumberAnimation on scale { running: root.visible; from: 0.9; to: 1; duration: Theme.calm; easing.type: Easing.OutBack }
        NumberAnimation on opacity { running: root.visible; from: 0; to: 1; duration: Theme.quick }

        Column {
            id: column

            width: parent.width
            spacing: Theme.gap

            Title {
                width: parent.width
                topPadding: root.icon ? 26 : 4
                horizontalAlignment: Text.AlignHCenter
                wrapMode: Text.WordWrap
                font.pixelSize: text.length > 40 ? Theme.large : Theme.huge
                text: root.title
                visible: text !== ""
            }
            Column {
                id: body

                width: parent.width
                spacing: Theme.gap
            }
        }
        Medal {
            visible: root.icon !== ""
            icon: root.icon
            tint: root.tint
            width: 64
            height: 64
            border.width: 4
            anchors.horizontalCenter: parent.horizontalCenter
            y: -32 - panel.padding
        }
        Medal {
            visible: root.explains
            anchors.horizontalCenter: parent.left
            anchors.verticalCenter: parent.top
            anchors.horizontalCenterOffset: 8
            anchors.verticalCenterOffset: -6
            width: 36
            height: 36
            icon: "help"
            tint: Theme.map

            Touch {
                anchors.fill: parent
                anchors.margins: (parent.width - Theme.touch) / 2
                onTapped: root.asked()
            }
        }
        CloseButton {
            visible: root.closable
            anchors.horizontalCenter: parent.right
            anchors.verticalCenter: parent.top
            anchors.horizontalCenterOffset: 6
            anchors.verticalCenterOffset: -6
            onClicked: root.closed()
        }
    }
}
