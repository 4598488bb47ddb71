import QtQuick

// Something that a trade takes: how much the player has of it, in red if that is too little, and how much it takes.
Row {
    id: root

    required property var ingredient // its kind, what it takes, and what the player has
    readonly property bool isEnough: ingredient[2] >= ingredient[1]

    spacing: 4

    SpriteImage {
        width: 30
        height: 30
        by: "ItemToResourceSprite"
        value: root.ingredient[0]
    }
    Title {
        anchors.verticalCenter: parent.verticalCenter
        font.pixelSize: Theme.normal
        color: root.isEnough ? Theme.ink : Theme.refusal
        text: Adapters.IntToCondensedNumberString(root.ingredient[2])
    }
    Title {
        anchors.verticalCenter: parent.verticalCenter
        font.pixelSize: Theme.normal
        opacity: 0.6
        text: "/ " + root.ingredient[1]
    }
}
