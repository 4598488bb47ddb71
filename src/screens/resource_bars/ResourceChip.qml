import QtQuick
import Game.Toolkit

// What the player has of a resource. What a tap has brought, be it collected, won or bought, flies here from there.
Chip {
    id: root

    required property string resource // an ItemTypeEnum
    required property int amount // which counts up by and by

    property int _before: amount // when it last stood still

    onAmountChanged: {
        if (!rest.running && amount > _before && visible && LastTap.secondsSince() < 3) {
            const from = root.mapFromItem(null, LastTap.place.x, LastTap.place.y);
            flight.x = from.x;
            flight.y = from.y;
            flight.fromTo(medal, 5);
        }
        rest.restart();
    }

    Timer {
        id: rest

        interval: 600
        onTriggered: root._before = root.amount
    }
    ResourceFlight { id: flight; resourceType: root.resource }
}
