import QtQuick

// Moves a page up, or down, so that none of its buttons that pays lies where the tap fell that opened it: whoever taps
// twice buys nothing. The way is settled while the page appears.
//
//     ClearOfTap { id: clear; page: panel }
//     Panel { id: panel; transform: clear.way }
Item {
    id: root

    required property Item page
    property Item part: page // of the page, on which the buttons are to look at
    property real shift: 0 // how far the page itself has been moved
    property real room: 1000 // above it: a page that would have to go further up goes down
    property bool sinks: true // ... or no further up than that
    property bool returns: false // once nobody is still about to tap
    readonly property bool isReturning: back.running
    readonly property Translate way: Translate {}

    property point _tap
    property real _shownFor: 0 // while it did not grow
    property real _height: 0

    function _begin() {
        _shownFor = 0;
        back.stop();
        way.y = 0;
        _tap = LastTap.press.secondsSince() < 5 ? LastTap.press.place : Qt.point(-1000, -1000);
    }
    // How far up it must go to be clear of all, or down, which is negative.
    function _lift(boxes, up) {
        const near = Theme.touch / 2;
        let lift = 0;
        for (const _ of boxes) { // each time it is clear of one more
            for (const box of boxes) {
                if (_tap.x + near <= box.x || _tap.x - near >= box.x + box.width) continue;
                if (_tap.y + near <= box.y - lift || _tap.y - near >= box.y + box.height - lift) continue;
                lift = up ? Math.ceil(box.y + box.height - _tap.y + near) + 1 : Math.floor(box.y - _tap.y - near) - 1;
            }
        }
        return lift;
    }
    function _settle() {
        const within = part === page ? Qt.point(0, 0) : Qt.point(part.x, part.y);
        const corner = page.parent.mapToItem(null, page.x + within.x, page.y + within.y + shift);
        const boxes = LastTap.press.placesThatPay(part).map(place => Qt.rect(corner.x + place.x, corner.y + place.y, place.width, place.height));
        const up = _lift(boxes, true);
        way.y = -(up <= room ? up : sinks ? _lift(boxes, false) : Math.max(0, room));
    }

    Component.onCompleted: _begin()
    onVisibleChanged: if (visible) _begin()

    FrameAnimation {
        running: root.visible && root._shownFor < 0.35
        onTriggered: {
            if (root._height === root.page.height) root._shownFor += Math.min(frameTime, 0.05);
            root._height = root.page.height;
            root._settle();
        }
    }
    Timer {
        running: root.visible && root.returns && root.way.y !== 0 && !back.running
        interval: 500
        repeat: true
        onTriggered: if (LastTap.press.secondsSince() > 3) back.start()
    }
    NumberAnimation { id: back; target: root.way; property: "y"; to: 0; duration: Theme.slow; easing.type: Easing.InOutCubic }
}
