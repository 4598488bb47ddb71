import QtQuick

// A figure of a troop beside that of the highest level, and what the next level adds.
Item {
    id: root

    property alias icon: medal.icon
    property alias tint: medal.tint
    property string name
    property int amount: 0
    property int increase: 0
    property real fill: 0
    property real nextFill: 0
    property bool isCost: false // of which more is no gain
    readonly property color change: isCost ? Theme.refusal : Theme.go

    width: parent.width
    height: 40

    Medal {
        id: medal

        width: 36
        height: 36
        anchors.verticalCenter: parent.verticalCenter
    }
    GameText {
        id: label

        x: 46
        text: root.name
        font.pixelSize: 14
    }
    GameText {
        anchors.right: parent.right
        strong: true
        text: Adapters.IntToNumberString(root.amount) + (root.increase ? (root.increase > 0 ? "  +" : "  ") + Adapters.IntToNumberString(root.increase) : "")
        color: root.increase ? Qt.darker(root.change, 1.4) : Theme.ink
    }
    ProgressBar {
        x: 46
        y: 25
        width: parent.width - x
        value: root.increase ? root.nextFill : 0
        fill: root.change
    }
    ProgressBar {
        x: 46
        y: 25
        width: parent.width - x
        color: "transparent"
        value: root.fill
        fill: root.tint
    }
}
