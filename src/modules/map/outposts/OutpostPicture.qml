import QtQuick

// An outpost of a tier; a flag on empty ground for none.
Item {
    id: root

    property int tier: 0 // OutpostTierLevelEnum

    readonly property color tint: ({ 10: Theme.stone, 20: Theme.go, 30: Theme.map, 40: Theme.magic, 50: Theme.gold })[tier] || Theme.idle

    SpriteImage {
        anchors.fill: parent
        visible: root.tier > 0
        by: "KeyValueToBuildingTypeSprite"
        value: ["Outpost", Math.max(1, root.tier / 10)]
    }
}
