import QtQuick
import Game.Engine

// A small panel in the middle of the screen that grows from 90 %. Its content stands below the title.
Item {
    id: root

    default property alias content: body.data
    property string title
    property string name // a title that players wrote
    property string icon
    property color tint: Theme.magic
    property bool closable: true
    property real widest: 420
    property alias by: picture.by // finds a picture that stands on the panel, as in a SpriteImage
    property alias value: picture.value
    property bool celebrates: false // the title stands on a ribbon
    property real clear: 0 // at the top, for bars of resources
    property bool explains: false // a button asks what all this is

    signal closed
    signal asked
    signal backPressed // also where it does not close the popup

    anchors.fill: parent
    onVisibleChanged: if (visible) fitting.restart()

    Timer { id: fitting; interval: 80; running: true } // what comes later than its first pictures lets it grow
    AndroidBackButtonHandler {
        removeOnInvoke: false
        onBackButtonFire: {
            root.backPressed();
            if (root.closable) root.closed();
        }
    }
    Scrim { onClicked: if (root.closable) root.closed() }
    KeepClear { kind: "page"; parent: panel; anchors.fill: parent; anchors.topMargin: -panel.rises }
    Panel {
        id: panel

        anchors.centerIn: parent
        anchors.verticalCenterOffset: (root.clear + above) / 2
        width: Math.min(root.widest, root.width - 2 * Theme.margin)
        height: Math.min(root.height - root.clear - above - 2 * Theme.margin, column.height + 2 * padding)

        readonly property real above: picture.visible ? picture.height : 0
        readonly property real rises: root.icon || root.celebrates ? 36 : above // what stands on its edge

        Behavior on height {
            enabled: !fitting.running

            NumberAnimation { id: growth; duration: Theme.calm; easing.type: Easing.OutCubic }
        }
        NumberAnimation on scale { running: root.visible; from: 0.9; to: 1; duration: Theme.calm; easing.type: Easing.OutBack }
        NumberAnimation on opacity { running: root.visible; from: 0; to: 1; duration: Theme.quick }

        Flickable {
            id: page

            x: panel.border.width - panel.padding
            width: panel.width - 2 * panel.border.width
            height: panel.height - 2 * panel.padding
            contentHeight: column.height
            interactive: contentHeight > height + 1 && !growth.running // on a low screen, or with a long text
            clip: interactive || growth.running // the paper comes before what is to stand on it
            onVisibleChanged: contentY = 0

            ScrollFade { of: page }
            Column {
                id: column

                x: panel.padding - panel.border.width
                width: parent.width - 2 * x
                spacing: Theme.gap

                Title {
                    width: parent.width
                    topPadding: root.icon ? 26 : 4
                    horizontalAlignment: Text.AlignHCenter
                    wrapMode: Text.Wrap
                    font.pixelSize: text.length > 40 ? Theme.large : Theme.huge
                    text: root.name || Theme.quiet(Theme.whole(root.title))
                    visible: text !== "" && !root.celebrates
                }
                Item { visible: root.celebrates; width: 1; height: 14 }
                Column {
                    id: body

                    width: parent.width
                    spacing: Theme.gap
                }
            }
        }
        SpriteImage {
            id: picture

            visible: source != ""
            anchors.horizontalCenter: parent.horizontalCenter
            anchors.bottom: parent.top
            anchors.bottomMargin: panel.padding
            width: Math.min(190, root.height * 0.2)
            height: width

            Rays { z: -1; anchors.centerIn: parent; width: parent.width * 1.8; height: width }
            SequentialAnimation on scale {
                running: root.visible
                PauseAnimation { duration: Theme.calm }
                NumberAnimation { from: 0.6; to: 1.12; duration: Theme.slow; easing.type: Easing.OutCubic }
                NumberAnimation { from: 1.12; to: 1; duration: Theme.calm }
            }
        }
        Ribbon {
            visible: root.celebrates
            anchors.horizontalCenter: parent.horizontalCenter
            y: -panel.padding - height / 2
            large: true
            widest: panel.width + 10
            text: root.title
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
