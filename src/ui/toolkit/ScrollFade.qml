import QtQuick

// Fades what scrolls where it goes on, above and below: no edge cuts letters and faces in two.
Item {
    id: root

    required property Flickable of
    property color ground: Theme.paper

    component Edge: Rectangle {
        property real hidden // how much there is beyond it

        width: parent.width
        height: 34
        opacity: Math.max(0, Math.min(1, hidden / height))
        visible: opacity > 0
        gradient: Gradient {
            GradientStop { position: 0; color: Qt.alpha(root.ground, 0) }
            GradientStop { position: 1; color: root.ground }
        }
    }

    parent: of
    z: 10
    anchors.fill: parent

    Edge { height: 24; rotation: 180; hidden: root.of.contentY - root.of.originY }
    Edge { anchors.bottom: parent.bottom; hidden: root.of.contentHeight + root.of.originY - root.of.contentY - root.of.height }
}
