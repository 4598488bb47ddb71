pragma Singleton
import QtQuick

// Where the open pages begin, so that notices do not cover them. A page is told when it opens and closes; it may have a
// picture that rises above its edge, as wide as its `pictureWidth`.
QtObject {
    property var _pages: []
    readonly property Item highest: _pages.reduce((first, page) => first && first.y <= page.y ? first : page, null)

    function tell(page, isOpen) {
        _pages = _pages.filter(other => other !== null && other !== page).concat(isOpen ? [page] : []);
    }
}
