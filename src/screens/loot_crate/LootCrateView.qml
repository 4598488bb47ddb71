import QtQuick
import Game.Engine

View {
    id: view

    readonly property bool hidesWorld: isShown && parent !== null && parent.opacity > 0 && sky.opacity === 1
    onHidesWorldChanged: vm.HidesWorld = hidesWorld
    readonly property bool isOnStage: vm.IsOnStage
    onIsOnStageChanged: isTapped = false
    property bool isTapped: false // it opens once the server has told what it holds

    function tap() {
        isTapped = isOnStage;
        vm.OnNextTap();
    }

    AndroidBackButtonHandler {
        removeOnInvoke: false
        onBackButtonFire: view.tap()
    }
    Touch {
        anchors.fill: parent
        sound: ""
        onTapped: view.tap()
    }
    // The world fades before the crate is there.
    Rectangle {
        id: sky

        anchors.fill: parent
        color: Theme.sky
        opacity: view.isShown && !view.vm.IsOnStage ? 1 : 0
        Behavior on opacity { NumberAnimation { duration: Theme.calm } }

        // The rays of the crate's stage.
        Image {
            anchors.centerIn: parent
            anchors.verticalCenterOffset: -0.05 * parent.height
            width: 1.5 * parent.height
            height: width
            source: Theme.icon("sunburst")
            sourceSize: Qt.size(1024, 1024)
        }
    }
    SafeZone {
        opacity: view.vm.IsOnStage ? 1 : 0
        Behavior on opacity { NumberAnimation { duration: Theme.slow } }

        Title {
            anchors.horizontalCenter: parent.horizontalCenter
            y: parent.height * 0.1
            width: parent.width - 2 * (Theme.touch + Theme.margin)
            horizontalAlignment: Text.AlignHCenter
            visible: view.vm.IsClosed
            outlined: true
            font.pixelSize: 36
            fontSizeMode: Text.HorizontalFit
            text: view.vm.CrateName

            NumberAnimation on scale { running: view.vm.IsOnStage; from: 0.2; to: 1; duration: Theme.slow; easing.type: Easing.OutBack }
        }
        Title {
            anchors.horizontalCenter: parent.horizontalCenter
            y: parent.height * 0.8
            visible: view.vm.IsClosed
            outlined: true
            font.pixelSize: Theme.huge
            text: Texts.of(view.isTapped ? "Loading" : "LootCrate.Open")

            SequentialAnimation on scale {
                running: view.vm.IsClosed
                loops: Animation.Infinite
                // From where: after a slow frame it would else begin at nothing.
                NumberAnimation { from: 1; to: 1.08; duration: 500; easing.type: Easing.InOutSine }
                NumberAnimation { from: 1.08; to: 1; duration: 500; easing.type: Easing.InOutSine }
            }
        }
        // What is still in the crate.
        Chip {
            anchors.right: parent.right
            anchors.rightMargin: Theme.margin
            y: Theme.margin
            width: 84
            visible: view.vm.ShowBubble
            icon: "chest"
            tint: Theme.magic
            text: view.vm.LootCount
        }
        // Above the chest, whose lid begins lower on a tall screen.
        Item {
            anchors.horizontalCenter: parent.horizontalCenter
            y: parent.height * 0.08
            width: item.width
            height: item.height
            visible: !view.vm.IsVeiled
            transformOrigin: Item.Top
            scale: Math.min(1, parent.height * 0.34 / height)

            Item {
                id: item

                width: 260
                height: 260
                opacity: 0

                Rays {
                    anchors.centerIn: parent
                    width: 380
                    height: 380
                    tint: view.vm.IsCard ? Theme.magic : Theme.gold
                }
                SpriteImage {
                    anchors.horizontalCenter: parent.horizontalCenter
                    width: 150
                    height: 150
                    by: "ItemToResourceSprite"
                    value: view.vm.LootType
                }
                Ribbon {
                    visible: view.vm.ShowCardUpgradableOverlay
                    anchors.horizontalCenter: parent.horizontalCenter
                    y: 144
                    height: 28
                    widest: view.width - 2 * Theme.margin
                    tint: Theme.go
                    text: Texts.of("LootCrate.Upgradable")
                }
                Title {
                    anchors.horizontalCenter: parent.horizontalCenter
                    y: 180
                    outlined: true
                    font.pixelSize: Theme.huge
                    text: view.vm.CardNameString
                }
                Title {
                    anchors.horizontalCenter: parent.horizontalCenter
                    y: 212
                    visible: view.vm.FoundCount > 0
                    outlined: true
                    color: Theme.gold
                    font.pixelSize: 36
                    text: "+" + Adapters.IntToNumberString(view.vm.FoundCount)
                }
                Medal {
                    visible: view.vm.ShowNewCardDialog || view.vm.ShowArrow && view.vm.CardCanUpgrade
                    x: 188
                    y: 4
                    width: 54
                    height: 54
                    icon: view.vm.ShowNewCardDialog ? "star-medal" : "upgrade"
                    tint: view.vm.ShowNewCardDialog ? Theme.battle : Theme.go
                }
            }
        }
        // The store that it goes into: pale is how far it will rise.
        Item {
            id: bar

            readonly property real capacity: Math.max(1, view.vm.LootCapacity)
            readonly property int amount: view.vm.IsCard ? view.vm.LootValue : view.vm.TotalLootInventory
            readonly property bool isFull: amount >= capacity

            visible: !view.vm.IsVeiled
            anchors.horizontalCenter: parent.horizontalCenter
            y: parent.height * 0.85
            width: Math.min(340, parent.width - 2 * Theme.margin)
            height: 46
            opacity: 0

            ProgressBar {
                anchors.fill: parent
                color: Theme.bar
                border.color: Theme.ink
                border.width: 3
                fill: Qt.alpha(Theme.gold, 0.45)
                value: view.vm.IsCard ? 0 : view.vm.FilledInventory / bar.capacity
            }
            ProgressBar {
                anchors.fill: parent
                anchors.margins: 3
                color: "transparent"
                fill: bar.isFull ? Theme.go : view.vm.IsCard ? Theme.map : Theme.gold
                value: bar.amount / bar.capacity
            }
            Title {
                anchors.centerIn: parent
                outlined: true
                font.pixelSize: 22
                text: view.vm.ShowArrow ? view.vm.CardCountString : Adapters.IntToNumberString(bar.amount)
            }
            SpriteImage {
                x: -6
                anchors.verticalCenter: parent.verticalCenter
                width: 56
                height: width
                by: "ItemToResourceSprite"
                value: view.vm.LootType
            }
        }
        Ribbon {
            visible: view.vm.ShowFullResourceOverlay
            anchors.horizontalCenter: parent.horizontalCenter
            anchors.top: bar.bottom
            anchors.topMargin: 6
            height: 28
            widest: parent.width - 2 * Theme.margin
            tint: Theme.battle
            text: view.vm.FullResourceOverlayViewModel.UpgradeBuildingText
        }
    }
    Connections {
        target: view.vm
        function onTriggerResourceEnterTrigger() { leave.stop(); enter.restart(); }
        function onTriggerResourceExitTrigger() { enter.complete(); leave.restart(); }
        function onTriggerRemoveBarTrigger() { hide.restart(); }
    }
    SequentialAnimation {
        id: enter

        ParallelAnimation {
            NumberAnimation { target: item; property: "opacity"; from: 0; to: 1; duration: Theme.calm }
            NumberAnimation { target: item; property: "scale"; from: 0.2; to: 1; duration: Theme.slow; easing.type: Easing.OutBack }
            NumberAnimation { target: bar; property: "opacity"; to: 1; duration: Theme.slow }
        }
        ScriptAction { script: if (view.vm.IsCard) view.vm.CardDisplayed() }
    }
    SequentialAnimation {
        id: leave

        ParallelAnimation {
            NumberAnimation { target: item; property: "opacity"; to: 0; duration: Theme.calm }
            NumberAnimation { target: item; property: "scale"; to: 0.3; duration: Theme.calm; easing.type: Easing.InBack }
        }
        ScriptAction { script: view.vm.ResourceRemoved() }
    }
    SequentialAnimation {
        id: hide

        NumberAnimation { target: bar; property: "opacity"; to: 0; duration: Theme.quick }
        ScriptAction { script: view.vm.BarHidden() }
    }
}
