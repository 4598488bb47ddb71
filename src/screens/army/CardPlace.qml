import QtQuick

// Where a single card lies, on all screens that show one.
Item {
    width: Math.min(240, parent.width * 0.46, parent.height * 0.27)
    height: 1.4 * width
    anchors.centerIn: parent
    anchors.verticalCenterOffset: -0.09 * parent.height
}
