import QtQuick

// Bobs over what the player is to tap.
Icon {
    id: arrow

    property real lift: 0

    name: "plain-arrow"
    width: 44
    height: 44
    anchors.horizontalCenter: parent.horizontalCenter
    transform: Translate { y: -arrow.lift }

    SequentialAnimation on lift {
        running: arrow.visible
        loops: Animation.Infinite
        NumberAnimation { from: 0; to: 12; duration: Theme.slow; easing.type: Easing.OutQuad }
        NumberAnimation { to: 0; duration: Theme.slow; easing.type: Easing.InQuad }
    }
}
