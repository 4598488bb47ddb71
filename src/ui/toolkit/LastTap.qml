pragma Singleton
import QtQuick
import Game.Toolkit as Toolkit

// A tap does not mean what has only just come under the finger: the player has not seen it yet.
QtObject {
    readonly property var press: Toolkit.PressWatch {}

    property Item _item
    property point _place
    property double _time: 0

    // Whether a tap at this point of the item means the item.
    function means(item, x, y) {
        if (!_hasArrived(item)) return false;
        const now = Date.now();
        const place = item.mapToItem(null, x, y);
        const isNear = Math.hypot(place.x - _place.x, place.y - _place.y) < Theme.touch;
        if (item !== _item && isNear && now - _time < (item.wary ? 1000 : 350)) return false;
        _item = item;
        _place = place;
        _time = now;
        return true;
    }

    // A page answers as a whole; what is added to it later is part of it.
    function _hasArrived(item) {
        let hasArrived = true;
        for (let parent = item; parent; parent = parent.parent)
            if (parent.hasArrived !== undefined) hasArrived = parent.hasArrived;
        return hasArrived;
    }
}
