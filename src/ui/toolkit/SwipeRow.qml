import QtQuick

// A row that the player swipes out of its list. Behind it shows what the swipe will do. Let go too early it slides
// back, and a drag along the list scrolls the list.
//
//     delegate: SwipeRow {
//         required property var row
//
//         width: ListView.view.width
//         onSwipedAway: row.OnRemoved()
//         ListRow { width: parent.width }
//     }
Item {
    id: root

    default property alias content: body.data
    property bool swipeable: true
    property bool upright: false // in a list that scrolls sideways
    property string icon: "trash-can"
    property color tint: Theme.refusal

    signal swipedAway

    property real _offset: 0
    property real _share: 1 // of its size that is left
    readonly property real _way: upright ? height : width

    implicitWidth: upright ? body.width * _share : 400
    implicitHeight: upright ? 66 : body.height * _share

    Rectangle {
        visible: root._offset !== 0
        width: parent.width
        height: parent.height
        radius: 14
        color: root.tint

        Icon {
            readonly property real end: root._offset > 0 ? 18 : (root.upright ? parent.height : parent.width) - width - 18

            x: root.upright ? (parent.width - width) / 2 : end
            y: root.upright ? end : (parent.height - height) / 2
            width: 30
            height: 30
            opacity: root._share
            name: root.icon
        }
    }
    Item {
        id: body

        x: root.upright ? 0 : root._offset
        y: root.upright ? root._offset : 0
        width: root.upright ? childrenRect.width : root.width
        height: root.upright ? root.height : childrenRect.height
        opacity: root._share
    }
    DragHandler {
        enabled: root.swipeable && !leave.running
        target: null
        xAxis.enabled: !root.upright
        yAxis.enabled: root.upright
        onActiveTranslationChanged: if (active) root._offset = root.upright ? activeTranslation.y : activeTranslation.x
        onActiveChanged: {
            if (active) back.stop();
            else if (Math.abs(root._offset) >= 0.4 * root.width) leave.start();
            else back.start();
        }
    }
    NumberAnimation { id: back; target: root; property: "_offset"; to: 0; duration: 250 }
    SequentialAnimation {
        id: leave

        NumberAnimation { target: root; property: "_offset"; to: root._offset < 0 ? -root._way : root._way; duration: 150 }
        NumberAnimation { target: root; property: "_share"; to: 0; duration: 200 }
        ScriptAction {
            script: {
                root.swipedAway();
                root._offset = 0; // it is whole again if it stays
                root._share = 1;
            }
        }
    }
}
