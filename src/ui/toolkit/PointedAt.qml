pragma Singleton
import QtQuick

// The buttons that arrows point at now. Nobody who speaks of one stands before it.
QtObject {
    property var items: []
    property Item speech // takes every tap: no arrow shows until it is over

    function add(item) { items = items.filter(one => one !== item).concat([item]); }
    function remove(item) { items = items.filter(one => one !== item); }
}
