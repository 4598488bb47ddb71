import QtQuick

// The game's button: a slab that sinks when it is pressed. One that cannot be used is grey, and still tells why
// when it is tapped, if there is a reason.
Item {
    id: root

    property string text
    property string icon
    property color tint: Theme.go
    property bool usable: true
    property int badge: 0
    property bool wide: icon === ""
    property alias price: tags.data // what it costs, below the label of a wide one; a tag without a text is none
    readonly property bool isPriced: Array.from(tags.children).some(tag => tag.text !== "")
    property bool pays: isPriced // the second of two taps, of which the first opened its page, buys nothing
    readonly property bool pressed: touch.pressed && usable

    property alias cooldown: touch.cooldown
    property bool appearAsDisabled: false // while it rests
    property alias holdSteps: touch.holdSteps
    property alias sound: touch.sound

    signal clicked
    signal refused
    signal pressing // once a frame while it is pressed

    readonly property color _face: usable && !(appearAsDisabled && touch.cooling) ? tint : Theme.idle
    readonly property int _edge: 6
    readonly property int _priced: isPriced ? 30 : 0

    // What is wrong with how it looks: see ViewLayout.h.
    function layoutFault() {
        return label.visible && label.paintedWidth > width - 12 ? "'" + text + "' touches the edge of its button" : "";
    }

    implicitWidth: wide ? Math.max(120, label.implicitWidth + 2 * Theme.margin + (icon ? 34 : 0)) : 84
    implicitHeight: wide ? 54 + _priced : 90

    Rectangle {
        y: root._edge
        width: parent.width
        height: face.height
        radius: face.radius
        color: Qt.darker(root._face, 1.45)
    }
    Rectangle {
        id: face

        y: root.pressed ? root._edge - 1 : 0
        width: parent.width
        height: parent.height - root._edge
        radius: 16
        border.color: Theme.paper
        border.width: 3
        gradient: Gradient {
            GradientStop { position: 0; color: Qt.lighter(root._face, 1.18) }
            GradientStop { position: 1; color: root._face }
        }
        Behavior on y { NumberAnimation { duration: 60 } }

        Icon {
            visible: root.icon !== ""
            name: root.icon
            width: root.wide ? 26 : Math.min(42, root.text ? label.y - y : parent.height - 16)
            height: width
            x: root.wide && root.text ? (parent.width - width - label.width - 8) / 2 : (parent.width - width) / 2
            y: root.wide || !root.text ? (parent.height - root._priced - height) / 2 : 9
        }
        CalmTitle {
            id: label

            label: root.text
            outlined: true
            // Narrow buttons have smaller labels, whether long or short: they stand side by side.
            font.pixelSize: root.wide ? Theme.large : Math.min(Theme.normal, Math.round(root.width / 4.6))
            fontSizeMode: Text.HorizontalFit
            minimumPixelSize: 9
            width: Math.min(implicitWidth, parent.width - (root.wide ? (root.width > 100 ? 24 : 16) : 12) - (root.wide && root.icon ? 34 : 0))
            // One that had to shrink stands as high as its neighbours'.
            height: font.pixelSize * 1.2
            verticalAlignment: Text.AlignVCenter
            x: root.wide && root.icon ? (parent.width + 34 - width) / 2 : (parent.width - width) / 2
            y: root.wide ? (parent.height - root._priced - height) / 2 : parent.height - height - 8
        }
        Row {
            id: tags

            anchors.horizontalCenter: parent.horizontalCenter
            y: parent.height - height - 8
            spacing: 6
        }
    }
    Loader {
        active: root.badge > 0
        anchors.horizontalCenter: parent.right
        anchors.horizontalCenterOffset: -6
        y: -8
        sourceComponent: Badge { count: root.badge }
    }
    Touch {
        id: touch

        anchors.fill: parent
        anchors.margins: Math.min(0, (root.height - Theme.touch) / 2)
        wary: root.pays
        onPressing: if (root.usable) root.pressing()
        onTapped: root.usable ? root.clicked() : root.refused()
    }
}
