import QtQuick
import Game.Engine
import Game.Toolkit

// A large panel that slides up from below: a menu, a building's page, a list. It is as high as what stands in it, so
// that one sees where one is, and the page of a house begins with its picture.
Item {
    id: root

    default property alias content: body.data
    property string title
    property string name // a title that players wrote
    property string subtitle
    property string icon
    property color tint: Theme.magic
    property alias by: portrait.by // finds a picture in place of the icon, as in a SpriteImage
    property alias value: portrait.value
    property var subject: name || title // what it is about: another one begins at its top, and fits its height anew
    property var tab // the one that is open: whoever has chosen another reads already
    property real least: 0 // the height of content that does not tell its own, such as a scene
    property alias header: tools.data // beside the cross
    property alias footer: foot.data // stays below what scrolls
    property bool closable: true
    property bool explains: false // a sign beside the cross tells more
    property var closeAlert: null // the badge of the cross: tutorials lead out by it

    signal closed
    signal asked

    property real _held: Infinity // what there is room for; lists make their rows before they are seen

    // Once the player reads, it gets no lower, whatever tab or row leaves: they would tap the world behind it.
    function _fit() {
        const needed = Math.max(least, content.lowest);
        const settles = opening.running || _held === Infinity;
        _held = settles ? needed : Math.max(_held, needed);
    }

    function _open() {
        opening.restart();
        fitting.restart();
        if (content.lowest > 0) _fit(); // it may still hold room for what was there before
    }

    function _scrollUp(item) {
        for (const child of Array.from(item.children))
            if (child instanceof Flickable) child.contentY = child.originY;
            else _scrollUp(child);
    }

    anchors.fill: parent
    onLeastChanged: _fit()
    onSubjectChanged: {
        _scrollUp(body);
        _open();
    }
    onTabChanged: opening.stop()
    onVisibleChanged: if (visible) _open()

    Timer { id: opening; interval: 800; running: true }
    Timer { id: fitting; interval: 80; running: true } // what comes later than its first pictures lets it grow
    AndroidBackButtonHandler {
        removeOnInvoke: false
        onBackButtonFire: if (root.closable) root.closed()
    }
    Scrim { onClicked: if (root.closable) root.closed() }
    SafeZone { id: safe }
    PageContent { id: content; of: body; gap: 2 * Theme.margin; onLowestChanged: root._fit() }
    PageContent { id: footContent; of: foot; gap: 2 * Theme.margin }
    KeepClear { kind: "page"; parent: panel; anchors.fill: parent }
    Panel {
        id: panel

        width: Math.min(parent.width, 640)
        height: Math.min(highest, body.anchors.topMargin + body.anchors.bottomMargin + 2 * padding + root._held)
        anchors.horizontalCenter: parent.horizontalCenter
        y: root.height - height + Theme.radius
        transform: slide

        readonly property real pictureHeight: 0.6 * portrait.height
        // Neither it nor its picture covers what the player owns, and a notice has room above it.
        readonly property real roof: safe.y + Math.max(100, 62 + pictureHeight)
        readonly property real highest: Math.round(Math.min(root.height * 0.86, root.height - roof))
            + Theme.radius

        Behavior on height { enabled: !fitting.running; NumberAnimation { duration: Theme.calm; easing.type: Easing.OutCubic } }

        Translate {
            id: slide

            property real share: 0 // of the way up from the screen's edge, which is longer once the sheet knows its height

            y: share * (panel.height - Theme.radius + panel.pictureHeight)
        }
        NumberAnimation { target: slide; property: "share"; from: 1; to: 0; running: root.visible; duration: Theme.slow; easing.type: Easing.OutCubic }

        SpriteImage {
            id: portrait

            readonly property bool stands: picture !== "" // whether or not the sheet is seen

            visible: stands
            width: stands ? Math.min(150, root.width * 0.3) : 0
            height: width
            x: -Theme.gap
            y: -0.6 * height - panel.padding

            KeepClear { anchors.fill: parent }
        }
        Medal {
            id: medal

            visible: width > 0
            width: root.icon !== "" && !portrait.stands ? 48 : 0
            height: 48
            round: false
            icon: root.icon
            tint: root.tint
        }
        Column {
            id: head

            x: portrait.stands ? portrait.width - Theme.gap : medal.width ? medal.width + Theme.gap : 0
            width: parent.width - x - Theme.touch - tools.width - (tools.width ? 6 : 0)
            y: Math.max(0, (medal.height - height) / 2)
            spacing: -4

            NameTitle {
                width: parent.width
                font.pixelSize: 24
                text: root.name || Theme.quiet(root.title)
            }
            Item {
                visible: root.subtitle !== ""
                width: parent.width
                height: more.truncated ? 0 : more.height // half a sentence tells nothing

                GameText {
                    id: more

                    width: parent.width
                    elide: Text.ElideRight
                    maximumLineCount: 2
                    opacity: truncated ? 0 : 0.75
                    font.pixelSize: root.width < 400 ? 13 : 14
                    lineHeight: 0.85
                    text: Theme.quiet(root.subtitle)
                }
            }
        }
        Row {
            id: tools

            anchors.right: parent.right
            anchors.rightMargin: Theme.touch
            height: 48
            spacing: Theme.gap

            Medal {
                visible: root.explains
                anchors.verticalCenter: parent.verticalCenter
                width: 32
                height: 32
                border.width: 2
                icon: "info"
                tint: Theme.map

                Touch {
                    anchors.fill: parent
                    anchors.margins: (parent.width - Theme.touch) / 2
                    onTapped: root.asked()
                }
            }
        }
        CloseButton {
            visible: root.closable
            z: 1 // and what points at it
            anchors.right: parent.right
            anchors.rightMargin: -6
            onClicked: root.closed()

            AlertIconView { vm: root.closeAlert; from: "below" }
        }
        Item {
            id: body

            anchors.fill: parent
            anchors.topMargin: Math.max(medal.height, head.height) + Theme.gap
            anchors.bottomMargin: foot.anchors.bottomMargin + (foot.height ? foot.height + Theme.gap : 0)
        }
        Item {
            id: foot

            anchors.bottom: parent.bottom
            anchors.bottomMargin: Theme.radius + root.height - safe.y - safe.height
            width: parent.width
            height: footContent.lowest
        }
    }
}
