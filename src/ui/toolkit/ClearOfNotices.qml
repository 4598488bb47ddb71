import QtQuick

// A part at the top of the screen, such as who plays, that notices keep below.
Item {
    onVisibleChanged: PageEdge.keepClear(this, visible)
    Component.onCompleted: PageEdge.keepClear(this, visible)
    Component.onDestruction: PageEdge.keepClear(this, false)
}
