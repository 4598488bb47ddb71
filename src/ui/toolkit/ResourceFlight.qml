import QtQuick

// Lets a resource fly from here to the bar that counts it: `flight.fromTo(chip.medal, 5)`.
Item {
    id: root

    property var resourceType: "Gold" // an ItemTypeEnum
    property Component effect: FlyingResource { by: "ItemToResourceSprite"; value: root.resourceType }

    signal arrived // each
    signal launched // the last one, and its share of time

    // Sends so many, one every `rate` seconds, each for `time` seconds.
    function fromTo(destination, amount, rate, time) {
        _destination = destination;
        _left = Math.ceil(amount);
        _time = time || 0.5;
        launcher.interval = (rate === undefined ? 0.08 : rate) * 1000;
        launcher.restart();
    }

    property Item _destination
    property int _left
    property real _time

    Timer {
        id: launcher

        repeat: true
        triggeredOnStart: true
        onTriggered: {
            if (root._left-- <= 0) {
                stop();
                root.launched();
                return;
            }
            const to = root._destination;
            const copy = root.effect.createObject(root, {
                from: Qt.point(root.width / 2, root.height / 2),
                to: root.mapFromItem(to, to.width / 2, to.height / 2),
                time: root._time
            });
            copy.arrived.connect(root.arrived);
        }
    }
}
