import QtQuick

// A slider whose handle is a band that ends at the value. A tap beside the band moves it there; a drag keeps hold of
// the point that was touched.
Item {
    id: root

    property real from: 0
    property real to: 1
    property real value: 0
    property bool wholeNumbers: false
    property real band: 0.2 // the width of the handle, as a share of the bar
    property bool vertical: false
    property bool reversed: false
    property color tint: Theme.go

    readonly property real share: to === from ? 0 : (limited(value) - from) / (to - from)

    signal moved(real value)

    // The nearest value that the slider can have. Halves go to the even number.
    function limited(wanted) {
        const kept = Math.min(Math.max(wanted, from), to);
        if (!wholeNumbers) return kept;
        const whole = Math.round(kept);
        return whole - kept === 0.5 && whole % 2 ? whole - 1 : whole;
    }
    function move(wanted) {
        const next = limited(wanted);
        if (next === value) return;
        value = next;
        moved(next);
    }

    implicitWidth: vertical ? Theme.touch : 240
    implicitHeight: vertical ? 240 : Theme.touch

    Rectangle {
        id: bar

        readonly property real length: root.vertical ? height : width
        // Where the values grow towards the end of the bar.
        readonly property bool forward: root.vertical === root.reversed

        anchors.centerIn: parent
        width: root.vertical ? 16 : root.width
        height: root.vertical ? root.height : 16
        radius: 8
        color: Theme.paperShade

        Rectangle {
            id: handle

            readonly property real start: (bar.forward ? root.share - root.band : 1 - root.share) * bar.length

            x: root.vertical ? -6 : start
            y: root.vertical ? start : -6
            width: root.vertical ? 28 : root.band * bar.length
            height: root.vertical ? root.band * bar.length : 28
            radius: 14
            color: root.tint
            border.color: Theme.ink
            border.width: 3
        }
    }
    MouseArea {
        property real grip: 0 // from the leading edge

        function place(mouse) {
            const at = (root.vertical ? mouse.y : mouse.x) / bar.length;
            return bar.forward ? at : 1 - at;
        }

        anchors.fill: parent
        preventStealing: true
        onPressed: mouse => {
            const behind = root.share - place(mouse);
            grip = behind >= 0 && behind <= root.band ? behind : 0;
            positionChanged(mouse);
        }
        onPositionChanged: mouse => root.move(root.from + (place(mouse) + grip) * (root.to - root.from))
    }
}
