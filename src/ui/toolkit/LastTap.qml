pragma Singleton
import QtQuick
import Game.Toolkit as Toolkit

// A tap does not mean what has only just come under the finger: the player has not seen it yet.
QtObject {
    readonly property var press: Toolkit.PressWatch {}

    property Item _item
    property point _place
    property double _time: 0
    property double _refused: 0 // when the last press came that meant nothing

    // Whether a tap at this point of the item means the item.
    function means(item, x, y) {
        // What is to be paid for may lie where the player has just tapped the world.
        if (item.wary && press.timeBefore > _time && press.timeBefore !== _refused)
            _remember(null, press.placeBefore, press.timeBefore);
        const place = item.mapToItem(null, x, y);
        const isNear = Math.hypot(place.x - _place.x, place.y - _place.y) < Theme.touch;
        const isSecond = item !== _item && isNear && Date.now() - _time < (item.wary ? 1000 : 350);
        const isMeant = !isSecond && _hasArrived(item);
        if (isMeant) _remember(item, place, Date.now());
        else _refused = press.time;
        return isMeant;
    }
    function _remember(item, place, time) {
        _item = item;
        _place = place;
        _time = time;
    }

    // A page answers as a whole; what is added to it later is part of it.
    function _hasArrived(item) {
        let hasArrived = true;
        for (let parent = item; parent; parent = parent.parent)
            if (parent.hasArrived !== undefined) hasArrived = parent.hasArrived;
        return hasArrived;
    }
}
