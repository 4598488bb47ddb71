import QtQuick

// What an item is and how many of it there are, with the button that uses it.
Popup {
    id: root

    required property var vm

    visible: vm.IsActive
    title: Texts.of("ItemTypeEnum." + vm.ItemType)
    onClosed: vm.OnCloseButtonPressed()

    Item {
        width: parent.width
        height: 128

        Rays { anchors.centerIn: parent; width: 160; height: 160 }
        SpriteImage {
            id: picture

            anchors.centerIn: parent
            width: 112
            height: 112
            by: "ItemToResourceSprite"
            value: root.vm.ItemType
        }
        CountTag {
            visible: root.vm.Count > 0
            anchors.right: picture.right
            anchors.bottom: picture.bottom
            height: 30
            count: root.vm.Count
        }
    }
    GameText {
        width: parent.width
        horizontalAlignment: Text.AlignHCenter
        text: Texts.of("ItemTypeEnum." + root.vm.ItemType + ".description")
    }
    SlabButton {
        visible: root.vm.IsApplyButtonActive
        anchors.horizontalCenter: parent.horizontalCenter
        text: root.vm.ApplyButtonText
        onClicked: root.vm.OnApplyButtonPressed()

        AlertIconView {
            vm: root.vm.ApplyButtonAlertIcon
            from: "left" // above it stands what the item does
            anchors.horizontalCenter: parent.right
            anchors.horizontalCenterOffset: -6
            y: -8
        }
    }
}
