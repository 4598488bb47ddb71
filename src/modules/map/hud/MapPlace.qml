import QtQuick

// Where a button of the map stands, so that each can come and go by itself: 0 to 4 stand at the lower edge from left
// to right, 5 and more above the last one, from below.
SafeZone {
    id: root

    default property alias content: spot.data
    property int place: 0

    readonly property bool _isAbove: place > 4
    readonly property real _side: Math.min(84, (width - 2 * Theme.margin - 4 * Theme.gap) / 5)
    readonly property real _row: 5 * _side + 4 * Theme.gap
    readonly property int _height: 90 // of a button

    Item {
        id: spot

        width: root._isAbove ? Math.max(root._side * 0.86, 64) : root._side // there is room for their names
        height: root._height * (root._isAbove ? 0.86 : 1)
        x: (root.width - root._row) / 2 + (root._isAbove ? root._row - width : root.place * (root._side + Theme.gap))
        y: root.height - Theme.margin - root._height
           - (root._isAbove ? (root.place - 4) * (height + Theme.gap) : 0)

        KeepClear { anchors.fill: parent }
    }
}
