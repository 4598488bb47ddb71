pragma Singleton
import QtQuick

// Finds room for all that has something to say beside the pages. Each Notice stands as near as it can to where it wants
// to be, and covers neither another one nor what is to KeepClear. Where there is no room for all, they make themselves
// small; then the least urgent wait. The most urgent is told even where there is none.
QtObject {
    id: root

    property var _all: []
    readonly property var _parts: _all.filter(one => !one.box)
    readonly property var _notices: _all.filter(one => one.box).sort((one, other) => one.rank - other.rank)
    readonly property bool allAreSeen: _notices.every(notice => notice.hasRoom) // else they make room at once
    readonly property Item highestPage: _parts.filter(part => part.kind === "page" && isSeen(part)).map(part => part.parent)
        .reduce((first, page) => first && first.y <= page.y ? first : page, null)
    property string _seen // when they were last laid out: pages move, and texts become others

    function has(kind) { return _parts.some(part => part.kind === kind); }
    function tell(one, isThere) {
        _all = _all.filter(other => other !== null && other !== one).concat(isThere ? [one] : []);
        _seen = "";
        if (one.box) one.hasRoom = false; // not where it stood the last time
        Qt.callLater(_layOut); // once it knows its size
    }

    readonly property Timer _watch: Timer {
        running: root._notices.length > 0
        interval: 30
        repeat: true
        onTriggered: root._layOut()
    }
    function _placeOf(part) { return part.mapToItem(_notices[0], 0, 0, part.width, part.height); }
    function _sight() {
        return JSON.stringify([_parts.filter(isSeen).map(_placeOf), _notices.map(notice => [notice.wanted, notice.least, notice.box.width, notice.box.height])]);
    }
    function _layOut() {
        if (_notices.length === 0 || _sight() === _seen) return;
        const taken = _parts.filter(part => isSeen(part) && !isInShade(part)).map(_placeOf);
        let told = _notices.length;
        while (told > 0 && !_place(told, false, taken) && !_place(told, true, taken)) --told;
        if (told === 0 && _notices[0].rank === 0) {
            _insist(_notices[0]);
            told = 1;
        }
        _notices.forEach((notice, index) => notice.hasRoom = index < told);
        _seen = _sight();
    }
    // Nobody sees a page while it is in the making.
    function isSeen(item) { return !item || item.opacity > 0 && isSeen(item.parent); }
    // The uppermost page fades what lies below it: that can be covered.
    function isInShade(part) {
        return _parts.some(one => one.kind === "page" && one !== part && isSeen(one) && _isBelow(part, one.parent));
    }
    // Whether an item is drawn before another one, in which it does not stand.
    function _isBelow(item, other) {
        const wayTo = one => one ? wayTo(one.parent).concat(one) : [];
        const way = wayTo(item), otherWay = wayTo(other);
        const fork = otherWay.findIndex((one, depth) => one !== way[depth]);
        if (fork < 1 || fork >= way.length) return false;
        const siblings = Array.from(otherWay[fork - 1].children);
        return (way[fork].z - otherWay[fork].z || siblings.indexOf(way[fork]) - siblings.indexOf(otherWay[fork])) < 0;
    }
    // The most urgent of them, from the last one on: that is the smallest, and a text finds room beside a sign sooner
    // than a sign beside a text.
    function _place(count, isTight, parts) {
        const taken = parts.slice();
        return _notices.slice(0, count).reverse().every(notice => {
            notice.isTight = isTight;
            const place = _findRoom(notice, taken, isTight ? 2 : 8);
            return place && taken.push(place);
        });
    }
    // In the middle of the upper edge, whatever stands there.
    function _insist(notice) {
        notice.room = notice.width - 2 * Theme.margin;
        notice.box.x = (notice.width - notice.box.width) / 2;
        notice.box.y = 2;
    }
    function _findRoom(notice, taken, gap) {
        const box = notice.box, end = notice.width - Theme.margin;
        const rows = [() => notice.wanted].concat(...taken.map(one => [() => one.bottom + gap, () => one.top - gap - box.height]));
        const way = row => Math.abs(row() - notice.wanted);
        for (const row of rows.sort((one, other) => way(one) - way(other))) {
            notice.room = end - Theme.margin;
            for (let turn = 0; turn < 2 && notice.room >= notice.least; ++turn) { // the second time beside what stands there
                const y = row(), met = taken.filter(one => one.bottom > y && one.top < y + box.height);
                if (y < 2 || y + box.height > notice.height) break;
                const isLeft = one => one.left + one.right < notice.width;
                const left = Math.max(Theme.margin, ...met.filter(isLeft).map(one => one.right + gap));
                const right = Math.min(end, ...met.filter(one => !isLeft(one)).map(one => one.left - gap));
                if (right - left >= notice.room) {
                    box.x = Math.max(left, Math.min(notice.middle - box.width / 2, right - box.width));
                    box.y = y;
                    return Qt.rect(box.x, y, box.width, box.height);
                }
                notice.room = right - left;
            }
        }
        return null;
    }
}
