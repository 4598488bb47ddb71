import QtQuick

// Troops in training. The minus sends the last of them home.
Item {
    id: root

    required property var vm
    property bool isFirst: false

    width: 66
    height: 84

    Rectangle {
        y: 4
        width: 60
        height: 60
        radius: 12
        color: "white"
        border.color: root.isFirst ? Theme.go : Theme.ink
        border.width: root.isFirst ? 3 : 2
        scale: touch.pressed ? 0.94 : 1

        SpriteImage {
            anchors.fill: parent
            anchors.margins: 4
            by: "TroopTypeEnumToPortraitSprite"
            value: root.vm.MercenaryType
        }
        CountTag {
            visible: count > 1
            x: 4
            anchors.bottom: parent.bottom
            anchors.bottomMargin: 4
            count: root.vm.SoldierAmount
        }
        Medal {
            visible: root.vm.CanClickMinus
            anchors.right: parent.right
            anchors.rightMargin: -4
            y: -4
            width: 24
            height: 24
            border.width: 2
            icon: "minus"
            tint: Theme.refusal

            Touch {
                id: touch

                anchors.fill: parent
                anchors.margins: (parent.width - Theme.touch) / 2
                onTapped: root.vm.OnMinusPressed()
            }
        }
    }
    ProgressBar {
        visible: root.isFirst
        y: 66
        width: 60
        height: 6
        value: root.vm.PercentageComplete
    }
    GameText {
        visible: root.isFirst
        y: 71
        width: 60
        horizontalAlignment: Text.AlignHCenter
        font.pixelSize: 12
        fontSizeMode: Text.HorizontalFit
        minimumPixelSize: 8
        maximumLineCount: 1
        text: root.vm.TimeLeftText
    }
}
