import QtQuick

// Rows that scroll, of which it makes those in sight. When rows are replaced, it stays where the player left it.
//
//     ScrollList { model: view.vm.Letters; page: tabs.current; hasMore: view.vm.HasMore; onMore: view.vm.OnMore() }
ListView {
    id: root

    property var page // what the rows belong to, such as a tab or a player: another one begins at its top
    property bool hasMore: false // more rows can be had: a last one asks for them when it comes into sight

    signal more

    property var _place: null // the first row in sight when rows were last replaced; none at the top

    clip: true
    spacing: 8
    boundsBehavior: Flickable.DragAndOvershootBounds
    footer: hasMore ? lastRow : null
    onPageChanged: {
        _place = null;
        positionViewAtBeginning();
    }

    function _keepPlace() {
        if (count === 0) return; // those that were here before have left their place to the next ones
        const isAtTop = verticalLayoutDirection === ListView.BottomToTop ? atYEnd : atYBeginning;
        const first = Math.max(indexAt(width / 2, contentY), indexAt(width / 2, contentY + spacing));
        _place = isAtTop || first < 0 ? null : { index: first, row: model.at(first), above: contentY - itemAtIndex(first).y };
    }
    function _takePlace() {
        if (count === 0) return;
        if (!_place) return positionViewAtBeginning();
        const known = model.indexOf(_place.row);
        const index = known < 0 ? Math.min(_place.index, count - 1) : known;
        positionViewAtIndex(index, ListView.Beginning);
        const place = itemAtIndex(index).y + _place.above;
        contentY = Math.max(originY, Math.min(place, originY + contentHeight - height));
    }

    ScrollFade { of: root }
    Connections {
        target: root.model && root.model.changing ? root.model : null // numbers and arrays do not tell
        function onChanging() { root._keepPlace(); }
        function onChanged() { root._takePlace(); }
    }
    Component {
        id: lastRow

        Item {
            id: last

            readonly property bool inSight: root.count > 0 && y < root.contentY + root.height && y + height > root.contentY
            property int _asked: 0 // when there were so many rows

            function _ask() {
                root.forceLayout();
                if (!inSight || _asked === root.count) return;
                _asked = root.count;
                root.more();
            }

            width: root.width
            height: Theme.touch + root.spacing
            onInSightChanged: inSight ? Qt.callLater(_ask) : _asked = 0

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
