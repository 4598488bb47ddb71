import QtQuick

// A button of the map at its place, so that each can come and go by itself: 0 to 4 stand at the lower edge from
// left to right, 5 and more above the last one, from below.
SafeArea {
    id: root

    property int place: 0
    property string icon
    property string text
    property color tint: Theme.go
    property var alertIcon: null
    property bool pointedAt: false

    readonly property bool _isAbove: place > 4
    readonly property real _side: Math.min(84, (width - 2 * Theme.margin - 4 * Theme.gap) / 5)
    readonly property real _row: 5 * _side + 4 * Theme.gap

    signal clicked

    SlabButton {
        id: button

        width: root._side * (root._isAbove ? 0.86 : 1)
        height: implicitHeight * (root._isAbove ? 0.86 : 1)
        x: (root.width - root._row) / 2 + (root._isAbove ? root._row - width : root.place * (root._side + Theme.gap))
        y: root.height - Theme.margin - implicitHeight
           - (root._isAbove ? (root.place - 4) * (height + Theme.gap) : 0)
        icon: root.icon
        text: root.text
        tint: root.tint
        onClicked: root.clicked()

        PointingArrow {
            visible: root.pointedAt
            anchors.bottom: parent.top
        }
        AlertIconView {
            vm: root.alertIcon
            anchors.horizontalCenter: parent.right
            anchors.horizontalCenterOffset: -6
            y: -8
        }
    }
}
