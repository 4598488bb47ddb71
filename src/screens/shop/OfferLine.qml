import QtQuick

// One of the things that an offer holds.
Item {
    id: root

    required property var vm
    readonly property bool isSkin: vm.Skin >= 0
    readonly property string key: isSkin ? "BuildingSkin." + vm.Skin : "ItemTypeEnum." + vm.ItemType

    signal tryOn(int skin)

    implicitHeight: Math.max(52, words.height)

    SpriteImage {
        width: 52
        height: 52
        anchors.verticalCenter: parent.verticalCenter
        by: root.isSkin ? "BuildingSkinEnumToSkinImageAdapter" : "ItemToResourceSprite"
        value: root.isSkin ? root.vm.Skin : root.vm.ItemType
    }
    Column {
        id: words

        x: 62
        width: parent.width - x - (wear.visible ? wear.width + 8 : 0)
        anchors.verticalCenter: parent.verticalCenter
        spacing: -2

        Title {
            width: parent.width
            font.pixelSize: 18
            wrapMode: Text.Wrap
            text: (root.vm.Count > 1 ? Adapters.IntToNumberString(root.vm.Count) + " × " : "")
                + Texts.of(root.key + (root.isSkin ? ".skin" : ""))
        }
        GameText {
            width: parent.width
            font.pixelSize: 14
            opacity: 0.8
            lineHeight: 0.85
            text: Texts.of(root.key + ".description")
        }
    }
    SlabButton {
        id: wear

        visible: root.isSkin
        anchors.right: parent.right
        anchors.verticalCenter: parent.verticalCenter
        width: 88
        height: 46
        wide: true
        tint: Theme.map
        text: Texts.of("Shop.TryOn", [], "Try on")
        onClicked: root.tryOn(root.vm.Skin)
    }
}
