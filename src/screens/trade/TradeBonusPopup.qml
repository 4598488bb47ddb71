import QtQuick

// What a trade has brought, and more of it for an ad.
Popup {
    id: root

    required property var vm // a TradeBonusViewModel
    property string more: "Get more of it"

    visible: vm.IsAdPopupVisible
    icon: "present"
    tint: Theme.gold
    title: "It is yours!"
    onClosed: vm.OnAdPopupExitButtonPressed()

    Item {
        width: parent.width
        height: 132

        Rays { anchors.centerIn: parent; width: 170; height: 170 }
        SpriteImage {
            id: picture

            anchors.centerIn: parent
            width: 108
            height: 108
            by: "ItemToResourceSprite"
            value: root.vm.CraftedItemType
        }
        CountTag {
            anchors.right: picture.right
            anchors.bottom: picture.bottom
            height: 32
            count: root.vm.ItemCount
        }
    }
    Title {
        width: parent.width
        horizontalAlignment: Text.AlignHCenter
        text: Texts.of("ItemTypeEnum." + root.vm.CraftedItemType)
    }
    AdOfferButton {
        visible: root.vm.HasBonus
        width: parent.width
        vm: root.vm
        text: root.more
        onClicked: root.vm.OnAcceptWatchAdButtonPressed()
    }
    SlabButton {
        anchors.horizontalCenter: parent.horizontalCenter
        text: "OK"
        onClicked: root.vm.OnAdPopupExitButtonPressed()
    }
}
