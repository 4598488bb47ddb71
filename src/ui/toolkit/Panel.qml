import QtQuick

// A sheet of paper with an ink edge. What stands in it keeps clear of the edge.
Rectangle {
    id: root

    default property alias content: inner.data
    property int padding: Theme.margin
    signal clicked

    implicitWidth: inner.childrenRect.width + 2 * padding
    implicitHeight: inner.childrenRect.height + 2 * padding
    radius: Theme.radius
    color: Theme.paper
    border.color: Theme.ink
    border.width: 3

    // Taps on paper do not reach the world behind it.
    MouseArea {
        anchors.fill: parent
        onClicked: root.clicked()
    }
    Item {
        id: inner

        anchors.fill: parent
        anchors.margins: parent.padding
    }
}
