import QtQuick

// Something the player earned that flies to where it is counted, and is gone then.
SpriteImage {
    id: root

    property point from
    property point to
    property real time: 0.5 // seconds

    signal arrived

    width: 40
    height: 40
    z: 100
    x: from.x - width / 2
    y: from.y - height / 2

    ParallelAnimation {
        running: true
        onFinished: {
            root.arrived();
            root.destroy();
        }

        NumberAnimation { target: root; property: "scale"; from: 0.3; to: 1; duration: Theme.quick }
        NumberAnimation { target: root; property: "x"; to: root.to.x - root.width / 2; duration: root.time * 1000; easing.type: Easing.InQuad }
        NumberAnimation { target: root; property: "y"; to: root.to.y - root.height / 2; duration: root.time * 1000; easing.type: Easing.InBack }
    }
}
