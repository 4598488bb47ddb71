import QtQuick

// Keeps taps from the world, which is still there behind a page that fills the window.
MouseArea {
    anchors.fill: parent
    onWheel: wheel => wheel.accepted = true
}
