import QtQuick

// Something to say beside the pages, for which Notices finds room:
//
//     Notice { id: notice; visible: view.vm.IsActive; GameText { width: Math.min(implicitWidth, notice.room) } }
SafeZone {
    id: root

    default property alias content: box.data
    readonly property Item box: box
    property int rank: 1 // the most urgent is 0, and does not wait for room
    property real wanted: 70 // where it would begin
    property real middle: width / 2
    property real least: 32 // of the screen's width that it needs

    property real room // for its width
    property bool isTight // there is little room: it makes itself small
    property bool hasRoom
    readonly property bool _isThere: visible && width > 0

    on_IsThereChanged: Notices.tell(this, _isThere)
    Component.onDestruction: Notices.tell(this, false)

    Item {
        id: box

        visible: root.hasRoom
        width: childrenRect.width
        height: childrenRect.height

        Behavior on y { enabled: Notices.allAreSeen; NumberAnimation { duration: Theme.quick } }
    }
}
