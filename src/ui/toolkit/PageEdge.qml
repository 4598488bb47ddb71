pragma Singleton
import QtQuick

// The room for notices: above the open pages, below what stands at the top of the screen, and beside one another.
//
// A page is told when it opens and closes; it may have a picture at the left that stands on its edge, as wide and as
// high as `pictureWidth` and `pictureHeight` say, one `pictureAtRight`, or something in the middle that `rises` so high.
// Nobody reads those behind one that `veils` them.
QtObject {
    property var _pages: []
    readonly property Item highest: highestBut(null)
    readonly property Item front: { // the highest of those that can be read
        const last = _pages.map(page => page !== null && page.veils === true).lastIndexOf(true);
        return _highestOf(_pages.slice(Math.max(0, last)), null);
    }
    readonly property real top: highest ? edgeOf(highest) : 0
    property real textHeight: 0 // of a notice that stands above the page
    property real goalHeight: 0 // of a reached goal that stands above that
    property bool hasText: false // above any page
    readonly property bool isNoticed: hasText || goalHeight > 0
    property bool isSpoken: false // somebody stands before the pages
    property var _bars: []
    readonly property bool hasBars: _bars.length > 0 // of resources, at the top of the screen

    function tellBars(bars, areThere) {
        _bars = _with(_bars, bars, areThere);
    }

    function edgeOf(page) {
        return page.y + (page.shift || 0); // it may stand elsewhere than it was laid out
    }
    function highestBut(one) {
        return _highestOf(_pages, one);
    }
    function _highestOf(pages, one) {
        return pages.reduce((first, page) => page === one || first && edgeOf(first) <= edgeOf(page) ? first : page, null);
    }

    function tell(page, isOpen) {
        _pages = _with(_pages, page, isOpen);
    }

    property var _parts: [] // see ClearOfNotices
    // Where one may begin that reaches from left to right.
    function below(left, right, own) {
        return _parts.reduce((lowest, part) => {
            const place = part.mapToItem(null, 0, 0);
            const meets = part !== own && place.x < right && place.x + part.width > left;
            return meets ? Math.max(lowest, place.y + part.height + 8) : lowest;
        }, 0);
    }
    function keepClear(part, isThere) {
        _parts = _with(_parts, part, isThere);
    }

    function _with(items, item, isThere) {
        return items.filter(other => other !== null && other !== item).concat(isThere ? [item] : []);
    }
}
