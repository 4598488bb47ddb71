pragma Singleton
import QtQuick

// Where the open pages begin, so that notices do not cover them. A page is told when it opens and closes; it may have a
// picture at the left that stands on its edge, as wide and as high as `pictureWidth` and `pictureHeight` say, one
// `pictureAtRight`, or something in the middle that `rises` so high.
QtObject {
    property var _pages: []
    readonly property Item highest: highestBut(null)
    readonly property real top: highest ? edgeOf(highest) : 0
    property bool isNoticed: false // a notice stands above the page
    property bool isSpoken: false // somebody stands before the pages

    function edgeOf(page) {
        return page.y + (page.shift || 0); // it may stand elsewhere than it was laid out
    }
    function highestBut(one) {
        return _pages.reduce((first, page) => page === one || first && edgeOf(first) <= edgeOf(page) ? first : page, null);
    }

    function tell(page, isOpen) {
        _pages = _pages.filter(other => other !== null && other !== page).concat(isOpen ? [page] : []);
    }
}
