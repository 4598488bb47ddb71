import QtQuick

// What no notice covers: a page, who speaks, amounts at the top of the screen.
Item {
    property string kind // others ask whether there is a "page", a "speaker" or "bars" of resources

    readonly property bool _isThere: visible && width > 0

    on_IsThereChanged: Notices.tell(this, _isThere)
    Component.onDestruction: Notices.tell(this, false)
}
