import QtQuick

// How far a page moves up, or down if this is negative, so that none of its buttons that pays lies where the tap fell
// that opened it: whoever taps twice buys nothing. It is settled while the page appears.
//
//     anchors.verticalCenterOffset: -clear.lift
//     ClearOfTap { id: clear; page: panel; highest: panel.y }
Item {
    id: root

    required property Item page // moved already
    property real highest: 1000 // as far as it can move up; then it moves down
    property real lift: 0

    property point _tap
    property real _shownFor: 0

    function _begin() {
        _shownFor = 0;
        lift = 0;
        _tap = LastTap.press.secondsSince() < 5 ? LastTap.press.place : Qt.point(-1000, -1000);
    }
    function _payingIn(item) {
        if (!item.visible) return [];
        const own = item.pays === true ? [item] : [];
        return own.concat(...Array.from(item.children, _payingIn));
    }
    // What it takes to clear all of them in one direction.
    function _way(boxes, up) {
        const room = Theme.touch / 2;
        let way = 0;
        for (let isClear = false; !isClear;) {
            isClear = true;
            for (const box of boxes) {
                if (_tap.x + room <= box.x || _tap.x - room >= box.x + box.width) continue;
                if (_tap.y + room <= box.y - way || _tap.y - room >= box.y + box.height - way) continue;
                way = up ? box.y + box.height - _tap.y + room : box.y - _tap.y - room;
                isClear = false;
            }
        }
        return way;
    }
    function _settle() {
        const corner = page.parent.mapToItem(null, page.x, page.y + lift);
        const boxes = _payingIn(page).map(button => {
            const place = button.mapToItem(page, 0, 0);
            return Qt.rect(corner.x + place.x, corner.y + place.y, button.width, button.height);
        });
        const up = _way(boxes, true);
        lift = up <= highest + lift ? up : _way(boxes, false);
    }

    Component.onCompleted: _begin()
    onVisibleChanged: if (visible) _begin()

    FrameAnimation {
        running: root.visible && root._shownFor < 0.35
        onTriggered: {
            root._shownFor += Math.min(frameTime, 0.05);
            root._settle();
        }
    }
}
