import QtQuick

View {
    id: view

    property real bar: 0

    enabled: false
    enter: NumberAnimation { target: view; property: "bar"; from: 0; to: 90; duration: Theme.slow; easing.type: Easing.OutCubic }
    exit: NumberAnimation { target: view; property: "bar"; to: 0; duration: Theme.slow; easing.type: Easing.InCubic }

    Rectangle {
        width: parent.width
        height: view.bar
        color: Theme.ink
    }
    Rectangle {
        width: parent.width
        height: view.bar
        anchors.bottom: parent.bottom
        color: Theme.ink
    }
}
