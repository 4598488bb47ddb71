import QtQuick

// Base of the views that enter and leave by an animation:
//
//     View {
//         exit: NumberAnimation { target: panel; property: "y"; to: height; duration: 200 }
//     }
//
// A view that has left stays as it is, unseen, until it is shown again.
FocusScope {
    id: view

    required property var vm
    property bool isShown: true // set by whoever shows it
    property Animation enter: null
    property Animation exit: null
    // Whether the player has had the time to see it, and to see what it costs.
    readonly property bool hasArrived: _seenFor >= 0.35
    readonly property bool isFamiliar: _seenFor >= 0.7
    property real _seenFor: 0 // a frame that takes long, as the first one may, shows it once

    enabled: isShown

    Component.onCompleted: if (enter) enter.start()
    onIsShownChanged: {
        if (isShown) {
            _seenFor = 0;
            if (exit) exit.stop();
            visible = true;
            if (enter) enter.restart();
        } else {
            if (enter) enter.complete();
            if (exit) exit.restart();
            else visible = false;
        }
    }

    FrameAnimation {
        // Nobody sees it while it is in the making, and nobody is there to hear of it once it is put away for good.
        running: view.isShown && view.visible && view.parent && view.parent.opacity > 0 && !view.isFamiliar
        onTriggered: view._seenFor += Math.min(frameTime, 0.05)
    }
    Connections {
        target: view.exit
        function onFinished() {
            if (!view.isShown) view.visible = false;
        }
    }
}
