pragma Singleton
import QtQuick

// The second tap of a double tap does not mean what has come under the finger after the first.
QtObject {
    property Item _item
    property point _place
    property double _time: 0

    // Whether a tap at this point of the item means the item.
    function means(item, x, y) {
        const now = Date.now();
        const place = item.mapToItem(null, x, y);
        const isNear = Math.hypot(place.x - _place.x, place.y - _place.y) < Theme.touch;
        if (item !== _item && isNear && now - _time < 350) return false;
        _item = item;
        _place = place;
        _time = now;
        return true;
    }
}
