import QtQuick

// The pet before rays of light.
Item {
    id: root

    property int level: 1
    property bool gray: false

    width: parent.width
    height: 150

    Rays { anchors.centerIn: parent; width: 190; height: 190; visible: !root.gray }
    SpriteImage {
        anchors.centerIn: parent
        width: 140
        height: 140
        by: "KeyValueToPetTypeSprite"
        value: [27, root.level]
        gray: root.gray
    }
}
