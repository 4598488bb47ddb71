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

    enabled: isShown

    Component.onCompleted: if (enter) enter.start()
    onIsShownChanged: {
        if (isShown) {
            if (exit) exit.stop();
            visible = true;
            if (enter) enter.restart();
        } else {
            if (enter) enter.complete();
            if (exit) exit.restart();
            else visible = false;
        }
    }

    Connections {
        target: view.exit
        function onFinished() {
            if (!view.isShown) view.visible = false;
        }
    }
}
