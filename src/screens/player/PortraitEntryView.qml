import QtQuick

// An avatar to choose, with what it takes.
Item {
    id: root

    required property var vm
    property int tokens // that the player has
    readonly property string told: vm.IsLocked ? "" : vm.IsFree ? Texts.of("Free", [], "Free") : vm.IsOwned ? "Yours" : ""

    width: 92
    height: 118

    Rectangle {
        id: frame

        y: root.vm.IsSelected ? 2 : 8
        width: parent.width
        height: 92
        radius: 18
        color: root.vm.IsSelected ? Theme.pale(Theme.gold) : "white"
        border.color: root.vm.IsSelected ? Theme.gold : Theme.paperShade
        border.width: root.vm.IsSelected ? 4 : 2
        Behavior on y { NumberAnimation { duration: Theme.quick } }

        SpriteImage {
            anchors.centerIn: parent
            width: 74
            height: 74
            by: "IntToProfilePicSpriteAdapter"
            value: root.vm.PortraitID
            gray: root.vm.IsLocked
        }
        Icon {
            visible: root.vm.IsLocked
            anchors.centerIn: parent
            width: 36
            height: 36
            name: "padlock"
        }
    }
    PriceTag {
        anchors.horizontalCenter: parent.horizontalCenter
        y: 84
        border.color: Theme.ink
        border.width: 2
        by: "ItemToResourceSprite"
        value: "AvatarToken"
        text: root.vm.ShowPriceOverLay ? root.vm.Price : ""
        affordable: root.vm.Price <= root.tokens
    }
    Rectangle {
        visible: root.told !== ""
        anchors.horizontalCenter: parent.horizontalCenter
        y: 84
        width: label.width + 18
        height: 28
        radius: 14
        color: Theme.go
        border.color: Theme.ink
        border.width: 2

        CalmTitle {
            id: label

            anchors.centerIn: parent
            outlined: true
            font.pixelSize: 14
            label: root.told
        }
    }
    Badge {
        count: root.vm.IsNew ? 1 : 0
        text: "New"
        anchors.right: parent.right
        anchors.rightMargin: -4
        y: -2
    }
    Touch {
        anchors.fill: parent
        onTapped: root.vm.OnPortraitPressed()
    }
}
