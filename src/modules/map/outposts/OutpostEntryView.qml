import QtQuick

// The tab of a slot: its outpost, or a place for a new one.
Rectangle {
    id: root

    required property var vm
    property int chosenSlot: 0
    readonly property bool isChosen: vm.SlotId === chosenSlot
    readonly property bool isEmpty: vm.OutpostTierLevel === 0
    readonly property bool isReady: !isEmpty && end.isOver

    height: 92
    radius: 16
    color: isChosen ? Theme.pale(Theme.gold) : isEmpty ? Theme.paperShade : "white"
    border.color: isChosen ? Theme.gold : Theme.paperShade
    border.width: isChosen ? 3 : 2

    Countdown { id: end; vm: root.vm; running: !root.isEmpty }
    OutpostPicture {
        anchors.horizontalCenter: parent.horizontalCenter
        y: 5
        width: 60
        height: 60
        tier: root.vm.OutpostTierLevel
    }
    Medal {
        visible: root.isEmpty
        anchors.horizontalCenter: parent.horizontalCenter
        y: 16
        width: 42
        height: 42
        icon: "plus"
        tint: Theme.go
    }
    GameText {
        x: 6
        y: 65
        width: parent.width - 2 * x
        horizontalAlignment: Text.AlignHCenter
        strong: true
        font.pixelSize: 14
        fontSizeMode: Text.HorizontalFit
        minimumPixelSize: 10
        maximumLineCount: 1
        color: root.isReady ? Theme.gain : Theme.ink
        text: root.isEmpty ? "New" : root.isReady ? "Ready!" : end.text
    }
    Touch {
        anchors.fill: parent
        onTapped: root.isEmpty ? root.vm.OnClaimNewOutpostButtonPressed() : root.vm.OnEntrySelectButtonPressed()
    }
}
