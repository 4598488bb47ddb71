import QtQuick

// A part of the shop: its name, and what stands on it, of which only what is in sight is made.
Column {
    id: root

    property string title
    property string note // such as how long it stays so
    property bool explains: false
    property var alertIcon: null // of a guide that leads here
    property alias model: list.model
    property alias delegate: list.delegate
    property real rowHeight: 184
    property bool shown: list.count > 0
    property real card: 0 // the width of a thing, if one of them stands in the middle, larger than the others
    readonly property bool turns: card > 0

    // How large something is whose middle is so far across the screen, from 0 to 1.
    function sizeAt(share) {
        return Math.max(0, 3 * share - 3 * share * share + 0.25);
    }
    function sizeOf(item) {
        return turns ? sizeAt((item.x + item.width / 2 - list.contentX) / list.width) : 1;
    }

    signal asked

    width: parent.width
    spacing: 8
    visible: shown
    onCardChanged: list.begin()

    Item {
        width: parent.width
        height: 30

        Item { // what a guide points at
            id: heading

            width: name.width + 46
            height: parent.height
        }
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
        AlertIconView {
            id: guide

            vm: root.alertIcon
            of: heading
            from: "right" // within the line: awning and things stay free
            x: name.width + 42
            y: 4
        }
        Rectangle {
            id: until

            readonly property bool isTight: root.width < 300 // the sign beside the name needs the room

            visible: root.note !== "" && !(guide.visible && guide.hasArrow)
            anchors.right: parent.right
            anchors.verticalCenter: parent.verticalCenter
            width: when.width + when.x + 10
            height: 26
            radius: 13
            color: Theme.ink

            Icon {
                visible: !until.isTight
                x: 10
                anchors.verticalCenter: parent.verticalCenter
                width: 16
                height: 16
                name: "hourglass"
            }
            GameText {
                id: when

                x: until.isTight ? 10 : 30
                anchors.verticalCenter: parent.verticalCenter
                anchors.verticalCenterOffset: 1
                strong: true
                color: "white"
                font.pixelSize: until.isTight ? 13 : 14
                text: root.note
            }
        }
    }
    ListView {
        id: list

        readonly property real side: root.turns ? (width - root.card) / 2 : 0

        function begin() {
            if (root.card > 0) centering.restart();
            else positionViewAtBeginning();
        }

        width: parent.width
        displayMarginBeginning: Theme.margin // up to the edge of the screen
        displayMarginEnd: Theme.margin
        height: root.rowHeight
        orientation: ListView.Horizontal
        spacing: root.turns ? -root.card * 0.1 : Theme.gap // those beside the middle are smaller
        boundsBehavior: Flickable.DragAndOvershootBounds
        cacheBuffer: 0
        header: Item { width: Math.max(0, list.side); height: 1 }
        footer: Item { width: Math.max(0, list.side); height: 1 }
        onWidthChanged: begin()
        onCountChanged: begin()

        Timer {
            id: centering

            interval: 50 // the list has to know its things first
            onTriggered: list.contentX = Math.floor((list.count - 1) / 2) * (root.card + list.spacing) - list.side
        }
    }
}
