import QtQuick
import Game.Toolkit

// Fills its parent, a whole screen, but for what the device covers. A side that is false reaches the edge.
Item {
    property bool useLeft: true
    property bool useTop: true
    property bool useRight: true
    property bool useBottom: true

    anchors.fill: parent
    anchors.leftMargin: useLeft ? margins.leftMargin : 0
    anchors.topMargin: useTop ? margins.topMargin : 0
    anchors.rightMargin: useRight ? margins.rightMargin : 0
    anchors.bottomMargin: useBottom ? margins.bottomMargin : 0

    ScreenMargins { id: margins }
}
