import QtQuick

// A part of the shop: its name, and what stands on it, of which only what is in sight is made.
Column {
    id: root

    property string title
    property string note // such as how long it stays so
    property bool explains: false
    property alias model: list.model
    property alias delegate: list.delegate
    property real rowHeight: 184
    property bool shown: list.count > 0

    signal asked

    width: parent.width
    spacing: 8
    visible: shown

    Item {
        width: parent.width
        height: 30

        Title {
            id: name

            anchors.verticalCenter: parent.verticalCenter
            font.pixelSize: 23
            text: root.title
        }
        Medal {
            visible: root.explains
            anchors.verticalCenter: parent.verticalCenter
            x: name.width + 8
            width: 26
            height: 26
            border.width: 2
            icon: "info"
            tint: Theme.map

            Touch {
                anchors.fill: parent
                anchors.margins: (parent.width - Theme.touch) / 2
                onTapped: root.asked()
            }
        }
        Rectangle {
            visible: root.note !== ""
            anchors.right: parent.right
            anchors.verticalCenter: parent.verticalCenter
            width: when.width + 40
            height: 26
            radius: 13
            color: Theme.ink

            Icon {
                x: 10
                anchors.verticalCenter: parent.verticalCenter
                width: 16
                height: 16
                name: "hourglass"
            }
            GameText {
                id: when

                x: 30
                anchors.verticalCenter: parent.verticalCenter
                anchors.verticalCenterOffset: 1
                strong: true
                color: "white"
                font.pixelSize: 14
                text: root.note
            }
        }
    }
    ListView {
        id: list

        width: parent.width
        height: root.rowHeight
        orientation: ListView.Horizontal
        spacing: Theme.gap
        boundsBehavior: Flickable.DragAndOvershootBounds
        cacheBuffer: 0
        onWidthChanged: positionViewAtBeginning()
    }
}
