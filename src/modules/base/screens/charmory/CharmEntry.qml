import QtQuick

// A charm of the tree: its picture, its tier, and its price or the time that it takes.
Item {
    id: root

    required property var vm
    readonly property bool isNoted: vm.ShouldShowPrice || vm.IsResearching // below its picture

    width: 104
    height: 144

    Rays {
        visible: root.vm.PlayCompletedEffect
        anchors.centerIn: face
        width: 150
        height: 150
    }
    Rectangle {
        id: face

        anchors.horizontalCenter: parent.horizontalCenter
        width: 92
        height: 92
        radius: 46
        color: root.vm.IsGrayedOut ? Theme.paperShade : "white"
        border.width: 4
        border.color: root.vm.FinishedResearching ? Theme.gold : root.vm.IsResearching ? Theme.magic
                    : root.vm.IsAvailable ? Theme.go : Theme.idle

        SpriteImage {
            anchors.centerIn: parent
            width: 66
            height: 66
            by: "ResearchEnumToResearchSprite"
            value: root.vm.ResearchType
            gray: root.vm.IsGrayedOut
        }
        Medal {
            visible: root.vm.FinishedResearching || root.vm.IsLockedByLabLevel
            anchors.right: parent.right
            width: 30
            height: 30
            icon: root.vm.FinishedResearching ? "check-mark" : "padlock"
            tint: root.vm.FinishedResearching ? Theme.go : Theme.idle
        }
        Rectangle {
            visible: root.vm.TierNumeral !== ""
            anchors.horizontalCenter: parent.horizontalCenter
            anchors.bottom: parent.bottom
            width: Math.max(height, tier.width + 12)
            height: 22
            radius: 11
            color: Theme.ink

            GameText {
                id: tier

                anchors.centerIn: parent
                strong: true
                color: "white"
                font.pixelSize: 14
                text: root.vm.TierNumeral
            }
        }
        SequentialAnimation on scale {
            running: root.vm.PlayCompletedEffect
            NumberAnimation { from: 0.5; to: 1.15; duration: Theme.slow; easing.type: Easing.OutCubic }
            NumberAnimation { to: 1; duration: Theme.calm }
            PauseAnimation { duration: 2500 }
            ScriptAction { script: root.vm.OnCompletionAnimationFinish() }
        }
        Touch {
            anchors.fill: parent
            onTapped: root.vm.OnButtonPressed()
        }
    }
    GameText {
        anchors.horizontalCenter: parent.horizontalCenter
        y: 92
        width: parent.width + 6
        horizontalAlignment: Text.AlignHCenter
        strong: true
        font.pixelSize: 14
        fontSizeMode: Text.HorizontalFit
        minimumPixelSize: 10
        wrapMode: Text.NoWrap
        text: Texts.of("Research." + root.vm.ResearchType).replace(/ [IVX]+$/, "") // its tier stands above
    }
    PriceTag {
        visible: root.vm.ShouldShowPrice && !root.vm.IsResearching
        anchors.horizontalCenter: parent.horizontalCenter
        y: 114
        by: "ItemToResourceSprite"
        value: "TrainingScroll"
        text: root.vm.Cost
    }
    Column {
        visible: root.vm.IsResearching
        anchors.horizontalCenter: parent.horizontalCenter
        y: 112
        width: 92

        ProgressBar { width: parent.width; height: 10; fill: Theme.magic; value: 1 - root.vm.FillPercentage }
        GameText {
            width: parent.width
            horizontalAlignment: Text.AlignHCenter
            font.pixelSize: 14
            text: end.text
        }
    }
    ResyncTimer { vm: root.vm; property: "FillPercentage"; running: root.vm.IsResearching }
    Countdown { id: end; vm: root.vm; running: root.vm.IsResearching }
}
