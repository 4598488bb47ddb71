import QtQuick

// The troop stands in the light, the picture flashes white, and its figures count up.
View {
    id: view

    onIsShownChanged: if (!isShown) confetti.running = false

    Scrim {}
    Rays {
        width: panel.width * 2.2
        height: width
        anchors.centerIn: panel
    }
    Panel {
        id: panel

        anchors.centerIn: parent
        width: Math.min(360, view.width - 2 * Theme.margin)
        height: column.height + 2 * padding

        Column {
            id: column

            width: parent.width
            spacing: Theme.gap

            Title {
                width: parent.width
                horizontalAlignment: Text.AlignHCenter
                font.pixelSize: Theme.huge
                text: Theme.named(view.vm.SoldierName)
            }
            SpriteImage {
                id: portrait

                anchors.horizontalCenter: parent.horizontalCenter
                width: 160
                height: 160
                by: "TroopTypeEnumToPortraitSprite"
                value: view.vm.TroopType
            }
            MarkupText {
                id: level

                width: parent.width
                horizontalAlignment: Text.AlignHCenter
                strong: true
                font.pixelSize: Theme.huge
                markup: view.vm.LevelText.replace("#FBED42FF", "orange")
            }
            CardBar {
                id: bar

                width: parent.width
                isReady: view.vm.CanUpgrade
                ratio: view.vm.CardRatio
                text: view.vm.CardRatioText
            }
            Row {
                anchors.horizontalCenter: parent.horizontalCenter
                spacing: 2 * Theme.margin

                Repeater {
                    model: [
                        { icon: "hearts", tint: Theme.battle, value: view.vm.HitpointsShown, more: view.vm.HitpointIncreaseString },
                        { icon: "broadsword", tint: Theme.build, value: view.vm.DamagePerHitShown, more: view.vm.DamagePerHitIncreaseText }
                    ]
                    delegate: Row {
                        required property var modelData

                        spacing: 6

                        Medal {
                            width: 34
                            height: 34
                            icon: modelData.icon
                            tint: modelData.tint
                        }
                        Title {
                            anchors.verticalCenter: parent.verticalCenter
                            text: modelData.value
                        }
                        GameText {
                            anchors.verticalCenter: parent.verticalCenter
                            strong: true
                            color: Theme.gain
                            text: modelData.more
                        }
                    }
                }
            }
        }
        Rectangle {
            id: flash

            anchors.fill: parent
            anchors.margins: -panel.padding
            radius: panel.radius
            opacity: 0
        }
    }
    KeepClear { kind: "page"; parent: panel; anchors.fill: parent }
    Confetti { id: confetti; running: false }
    Touch {
        anchors.fill: parent
        sound: ""
        wary: true
        onTapped: view.vm.OnScreenTapped()
    }

    SequentialAnimation {
        running: view.isShown

        NumberAnimation { target: panel; property: "scale"; from: 0.6; to: 1; duration: Theme.slow; easing.type: Easing.OutBack }
        PauseAnimation { duration: 400 }
        ScriptAction { script: Sounds.play("SoundsEffects.GreatHallFanfareSound") }
        NumberAnimation { target: flash; property: "opacity"; to: 1; duration: Theme.calm }
        ScriptAction {
            script: {
                view.vm.OnWhiteOut();
                view.vm.StartBarLerp();
                confetti.running = true;
            }
        }
        NumberAnimation { target: flash; property: "opacity"; to: 0; duration: Theme.slow }
        PauseAnimation { duration: 300 }
        ScriptAction { script: view.vm.StartHitpointLerp() }
        PauseAnimation { duration: 400 }
        ScriptAction { script: view.vm.StartDamageLerp() }
    }
    Connections {
        target: view.vm
        function onTriggerCardBarTrigger() { leap.start(); }
    }
    SequentialAnimation {
        id: leap

        NumberAnimation { target: bar; property: "scale"; to: 1.08; duration: Theme.quick }
        NumberAnimation { target: bar; property: "scale"; to: 1; duration: Theme.calm; easing.type: Easing.OutBack }
    }
}
