import QtQuick

// The pet before rays of light.
Item {
    id: root

    property int level: 1
    property bool gray: false
    property bool asleep: false

    component Look: SpriteImage {
        anchors.centerIn: parent
        width: 140
        height: 140
        gray: root.gray
    }

    width: parent.width
    height: 150

    Rays { anchors.centerIn: parent; width: 190; height: 190; visible: !root.gray && !root.asleep }
    Look { visible: !root.asleep; by: "KeyValueToPetTypeSprite"; value: ["PetAlpha", root.level] }
    Look { visible: root.asleep; by: "SpriteAddressToSprite"; value: "PetsAsleep.PetAlpha" + Math.min(root.level, 10) }
}
