import QtQuick

// Something for a bundle, or a place for it.
Rectangle {
    id: root

    required property var vm
    property int place: 0
    property bool isNext: false
    property bool removable: false
    readonly property bool isEmpty: vm.ItemType === 0
    readonly property bool isNamed: height > 100

    implicitWidth: 104
    implicitHeight: 144
    radius: 16
    color: isEmpty ? "#80fff6e0" : "white"
    border.color: isNext ? Theme.build : Theme.ink
    border.width: isNext ? 4 : 3
    scale: touch.pressed ? 0.96 : 1

    Title {
        visible: root.isEmpty
        anchors.centerIn: parent
        font.pixelSize: 34
        opacity: 0.5
        text: root.place
    }
    SpriteImage {
        id: picture

        visible: !root.isEmpty
        anchors.horizontalCenter: parent.horizontalCenter
        y: 8
        width: Math.min(78, parent.width - 16, parent.height - (root.isNamed ? 46 : 16))
        height: width
        by: "ItemToResourceSprite"
        value: root.vm.ItemType
    }
    Rectangle {
        visible: root.vm.Count > 0
        anchors.right: parent.right
        anchors.rightMargin: 8
        y: picture.y + picture.height - height
        width: count.width + 14
        height: 25
        radius: height / 2
        color: Theme.ink

        Title { id: count; anchors.centerIn: parent; color: "white"; font.pixelSize: Theme.normal; text: "×" + root.vm.Count }
    }
    GameText {
        visible: !root.isEmpty && root.isNamed
        x: 6
        y: picture.y + picture.height + 4
        width: parent.width - 12
        height: parent.height - y - 8
        horizontalAlignment: Text.AlignHCenter
        verticalAlignment: Text.AlignVCenter
        strong: true
        font.pixelSize: 15
        fontSizeMode: Text.Fit
        minimumPixelSize: 10
        lineHeight: 0.8
        text: root.isEmpty ? "" : Texts.of("ItemTypeEnum." + root.vm.ItemType)
    }
    Touch {
        id: touch

        anchors.fill: parent
        enabled: !root.isEmpty
        onTapped: root.vm.OnClicked()
    }
    Medal {
        visible: root.removable && !root.isEmpty
        x: parent.width - width + 6
        y: -6
        width: 30
        height: 30
        icon: "minus"
        tint: Theme.refusal
    }
}
