import QtQuick

// Rows that scroll, of which it makes those in sight. When rows are replaced, it stays where the player left it.
//
//     ScrollList { model: view.vm.Letters; page: tabs.current; hasMore: view.vm.HasMore; onMore: view.vm.OnMore() }
ListView {
    id: root

    property var page // what the rows belong to, such as a tab or a player: another one begins at its top
    property bool returns: false // a page opens where the player left it
    property real lead: 0 // the height of what stands above the rows, in the headerItem, and scrolls away with them
    readonly property real scrolled: headerItem ? contentY - headerItem.y : 0
    property bool hasMore: false // more rows can be had: a last one asks for them when it comes into sight

    signal more

    property int _asked: 0 // for more, when there were so many rows: who brings none is not asked again by itself
    property var _left: ({}) // the first row in sight of each page
    property var _place: null // the first row in sight when rows were last replaced; none at the top
    property real _origin: 0 // where the rows began
    property real _veiled: -veil.soft // at the lower end, while rows arrive: they are made in several frames, from the top

    clip: true
    spacing: 8
    displayMarginEnd: -Math.max(0, _veiled)
    boundsBehavior: Flickable.DragAndOvershootBounds
    header: lead > 0 ? firstRow : null
    footer: hasMore ? lastRow : null
    onOriginYChanged: { // rows get their heights and places while the page is made
        const wasAtTop = contentY <= _origin && verticalLayoutDirection === ListView.TopToBottom;
        _origin = originY;
        if (wasAtTop && !moving) Qt.callLater(_toTop);
    }
    onMovementStarted: _asked = 0
    onMovementEnded: _left[page] = indexAt(width / 2, contentY + spacing)
    onPageChanged: {
        _place = null;
        _asked = 0;
        positionViewAtBeginning();
    }

    // positionViewAtBeginning leads to the first row, past what stands above it, while that row is still being made.
    function _toTop() { contentY = originY; }
    function _keepPlace() {
        if (count === 0) { // those that were here before have left their place to the next ones
            if (verticalLayoutDirection === ListView.TopToBottom) unveiling.restart();
            return;
        }
        const isAtTop = verticalLayoutDirection === ListView.BottomToTop ? atYEnd : atYBeginning;
        const first = scrolled < lead ? 0 : Math.max(indexAt(width / 2, contentY), indexAt(width / 2, contentY + spacing));
        _place = isAtTop || first < 0 ? null : { index: first, row: model.at(first), above: contentY - itemAtIndex(first).y };
    }
    function _takePlace() {
        if (count === 0) return;
        if (!_place) return returns && _left[page] > 0 ? positionViewAtIndex(_left[page], ListView.Beginning) : positionViewAtBeginning();
        const known = model.indexOf(_place.row);
        const index = known < 0 ? Math.min(_place.index, count - 1) : known;
        positionViewAtIndex(index, ListView.Beginning);
        const item = itemAtIndex(index);
        if (!item) return; // the page is closed
        contentY = Math.max(originY, Math.min(item.y + _place.above, originY + contentHeight - height));
    }

    ScrollFade { of: root }
    NumberAnimation { id: unveiling; target: root; property: "_veiled"; from: root.height - root.lead - veil.soft; to: -veil.soft; duration: Theme.calm }
    Rectangle {
        id: veil

        readonly property real soft: 100 // the height of its edge, through which rows and their pictures come up

        parent: root
        z: 10
        visible: root._veiled > -soft
        y: root.height - root._veiled - soft
        width: root.width
        height: soft + Math.max(0, root._veiled)
        gradient: Gradient {
            GradientStop { position: 0; color: "#00fff6e0" }
            GradientStop { position: veil.soft / veil.height; color: Theme.paper }
        }
    }
    Connections {
        target: root.model && root.model.changing ? root.model : null // numbers and arrays do not tell
        function onChanging() { root._keepPlace(); }
        function onChanged() { root._takePlace(); }
    }
    Component {
        id: firstRow

        Item { width: root.width; height: root.lead }
    }
    Component {
        id: lastRow

        Item {
            id: last

            readonly property bool inSight: root.count > 0 && y < root.contentY + root.height && y + height > root.contentY

            function _ask() {
                root.forceLayout();
                if (!inSight || !root.visible || root._asked === root.count) return;
                root._asked = root.count;
                root.more();
            }

            width: root.width
            height: Theme.touch + root.spacing
            onInSightChanged: if (inSight) Qt.callLater(_ask)

            Connections {
                target: root
                function onCountChanged() { Qt.callLater(last._ask); }
            }
            Title {
                anchors.horizontalCenter: parent.horizontalCenter
                anchors.bottom: parent.bottom
                height: Theme.touch
                verticalAlignment: Text.AlignVCenter
                font.pixelSize: Theme.normal
                opacity: 0.7
                text: Texts.of("LoadMore")
            }
            Touch {
                anchors.fill: parent
                onTapped: root.more()
            }
        }
    }
}
