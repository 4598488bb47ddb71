import QtQuick

// Something the player earned that flies to the bar where it is counted. fly() starts it; arrived tells the end.
Medal {
    id: root

    signal arrived

    visible: false
    z: 100

    function fly(from, to, delay) {
        x = from.x - width / 2;
        y = from.y - height / 2;
        across.to = to.x - width / 2;
        upward.to = to.y - height / 2;
        pause.duration = delay || 0;
        flight.restart();
    }

    SequentialAnimation {
        id: flight

        PauseAnimation { id: pause }
        PropertyAction { target: root; property: "visible"; value: true }
        NumberAnimation { target: root; property: "scale"; from: 0.3; to: 1; duration: Theme.quick }
        ParallelAnimation {
            NumberAnimation { id: across; target: root; property: "x"; duration: 500; easing.type: Easing.InQuad }
            NumberAnimation { id: upward; target: root; property: "y"; duration: 500; easing.type: Easing.InBack }
        }
        PropertyAction { target: root; property: "visible"; value: false }
        ScriptAction { script: root.arrived() }
    }
}
