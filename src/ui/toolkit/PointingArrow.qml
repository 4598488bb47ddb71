import QtQuick

// Points at what the player is to tap, a child of which it is: a ring around it, and an arrow that bobs with its tip
// on it. In rows it comes from the left, so that it never lies on a neighbour.
Item {
    id: root

    property string from: "above" // or below, left, right
    property real radius: 18 // of the ring

    readonly property bool _isLevel: from === "left" || from === "right"
    readonly property bool _isSmall: _isLevel && height < (Window.width < 400 ? 70 : 50) // of a row, too, something is to be read, and of other tabs
    readonly property bool _isTight: _isSmall && width < 110 // the arrow passes above its label, and above the row's prices
    readonly property int _turn: ({ above: 0, right: 90, below: 180, left: 270 })[from]
    // The icon above a label is covered, and the label stays free: where that comes first, the edge is touched.
    readonly property bool _isLabelFirst: parent !== null && parent.wide === true
    readonly property real _depth: _isTight ? 12 : _isSmall ? 18 : _isLevel ? 14 : _isLabelFirst ? 10 : height > 70 ? height / 2 : Math.min(16, height / 2)
    readonly property point _tip: Qt.point(from === "left" ? _depth : from === "right" ? width - _depth : width / 2,
                                           from === "above" ? _depth : from === "below" ? height - _depth : _isTight ? 10 : height / 2)
    readonly property real _reach: _isSmall ? 5 : 12
    property real _lift: 0

    // What is wrong with where it lies: see ViewLayout.h.
    function layoutFault() {
        const tip = mapToItem(parent, _tip.x, _tip.y);
        const isOn = tip.x > -1 && tip.x < parent.width + 1 && tip.y > -1 && tip.y < parent.height + 1;
        return isOn ? "" : "An arrow points beside what it means";
    }

    anchors.fill: parent
    z: 10
    opacity: PointedAt.speech ? 0 : 1
    onVisibleChanged: visible ? PointedAt.add(parent) : PointedAt.remove(parent)
    Component.onCompleted: if (visible) PointedAt.add(parent)
    Component.onDestruction: PointedAt.remove(parent)

    Rectangle {
        visible: parent.width > 0 // a place in the world has none
        anchors.fill: parent
        anchors.margins: -5
        radius: root.radius + 5
        color: "transparent"
        border.color: "#ffc93c"
        border.width: 4
        opacity: 1 - root._lift / 24
    }
    Image {
        // Below a tab its page begins.
        width: root.from === "below" ? 34 : root._isSmall ? 32 : 52
        height: width * 60 / 52
        x: root._tip.x - width / 2
        y: root._tip.y - height
        transformOrigin: Item.Bottom
        rotation: root._turn
        source: Theme.icon("pointer")
        sourceSize: Qt.size(104, 120)
        transform: Translate {
            x: root.from === "left" ? -root._lift : root.from === "right" ? root._lift : 0
            y: root.from === "above" ? -root._lift : root.from === "below" ? root._lift : 0
        }
    }
    SequentialAnimation on _lift {
        running: root.visible
        loops: Animation.Infinite
        NumberAnimation { from: 0; to: root._reach; duration: Theme.slow; easing.type: Easing.OutQuad }
        NumberAnimation { from: root._reach; to: 0; duration: Theme.slow; easing.type: Easing.InQuad }
    }
}
