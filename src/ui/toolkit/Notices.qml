pragma Singleton
import QtQuick

// Finds room for all that has something to say beside the pages. Each Notice stands as near as it can to where it wants
// to be, and covers neither another one nor what is to KeepClear. Where there is no room for all, they make themselves
// small; then the least urgent wait.
QtObject {
    id: root

    property var _all: []
    readonly property var _parts: _all.filter(one => !one.box)
    readonly property var _notices: _all.filter(one => one.box).sort((one, other) => one.rank - other.rank)
    readonly property Item highestPage: _parts.filter(part => part.kind === "page").map(part => part.parent)
        .reduce((first, page) => first && first.y <= page.y ? first : page, null)
    property string _seen // when they were last laid out: pages move, and texts become others

    function has(kind) { return _parts.some(part => part.kind === kind); }
    function tell(one, isThere) {
        _all = _all.filter(other => other !== null && other !== one).concat(isThere ? [one] : []);
        _layOut();
    }

    readonly property Timer _watch: Timer {
        running: root._notices.length > 0
        interval: 30
        repeat: true
        onTriggered: root._layOut()
    }
    function _placeOf(part) { return part.mapToItem(_notices[0], 0, 0, part.width, part.height); }
    function _sight() {
        return JSON.stringify([_parts.map(_placeOf), _notices.map(notice => [notice.wanted, notice.least, notice.box.width, notice.box.height])]);
    }
    function _layOut() {
        const all = _notices.length;
        if (all === 0 || _sight() === _seen) return;
        let way = 0; // each number of them can be as large as they like, or small
        while (!_place(_notices.slice(0, all - (way >> 1)), way % 2 === 1) && way < 2 * all - 1) ++way;
        _notices.forEach((notice, index) => notice.hasRoom = index < all - (way >> 1));
        _seen = _sight();
    }
    function _place(notices, isTight) {
        const taken = _parts.map(_placeOf);
        return notices.reverse().every(notice => {
            notice.isTight = isTight;
            const place = _findRoom(notice, taken, isTight ? 2 : 8);
            return place && taken.push(place);
        });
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
