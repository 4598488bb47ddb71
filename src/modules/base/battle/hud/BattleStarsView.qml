import QtQuick

// The row of stars, and the banner from which each new one flies there.
View {
    id: view

    readonly property int next: view.vm.FirstStarIsLit + view.vm.SecondStarIsLit + view.vm.ThirdStarIsLit

    Connections {
        target: view.vm
        function onTriggerNextBannerTrigger() { show.restart(); }
        function onTriggerResetStarsTrigger() {
            show.stop();
            banner.visible = flying.visible = false;
        }
    }
    SafeZone {
        Row {
            id: stars

            anchors.horizontalCenter: parent.horizontalCenter
            y: Theme.margin + 84
            spacing: 4

            Repeater {
                model: 3 // another list would make them all anew, and each would pop

                BattleStar {
                    required property int index

                    width: 40
                    lit: index < view.next
                }
            }
        }
        Rectangle {
            id: banner

            visible: false
            width: parent.width
            height: view.vm.Attacker ? 90 : 76
            y: parent.height * 0.3
            gradient: Gradient {
                orientation: Gradient.Horizontal
                GradientStop { position: 0; color: "#00e5484d" }
                GradientStop { position: 0.2; color: Theme.battle }
                GradientStop { position: 0.8; color: Theme.battle }
                GradientStop { position: 1; color: "#00e5484d" }
            }

            Title {
                anchors.centerIn: parent
                outlined: true
                font.pixelSize: 34
                text: view.vm.StarBannerText
            }
            Title {
                visible: view.vm.Attacker !== ""
                anchors.horizontalCenter: parent.horizontalCenter
                anchors.bottom: parent.bottom
                anchors.bottomMargin: 6
                outlined: true
                text: "by " + view.vm.Attacker
            }
        }
        BattleStar {
            id: flying

            property real way: 0 // from the banner to its place
            readonly property real fromX: (parent.width - width) / 2
            readonly property real fromY: banner.y - 46
            readonly property real toX: stars.x + view.next * 44
            readonly property real toY: stars.y

            visible: false
            lit: true
            width: 40
            transformOrigin: Item.TopLeft
            x: fromX + (toX - fromX) * way - 20 * (scale - 1)
            y: fromY + (toY - fromY) * way - 20 * (scale - 1)
        }
    }
    SequentialAnimation {
        id: show

        ScriptAction { script: { banner.visible = true; flying.way = 0; } }
        NumberAnimation { target: banner; property: "x"; from: view.width; to: 0; duration: Theme.slow; easing.type: Easing.OutBack }
        ScriptAction { script: flying.visible = true }
        NumberAnimation { target: flying; property: "scale"; from: 0; to: 2; duration: Theme.slow; easing.type: Easing.OutBack }
        PauseAnimation { duration: 500 }
        ScriptAction { script: view.vm.PlayStarMovingSound() }
        ParallelAnimation {
            NumberAnimation { target: flying; property: "way"; from: 0; to: 1; duration: 450; easing.type: Easing.InOutQuad }
            NumberAnimation { target: flying; property: "scale"; to: 1; duration: 450; easing.type: Easing.InQuad }
            NumberAnimation { target: banner; property: "x"; to: -view.width; duration: 450; easing.type: Easing.InBack }
        }
        ScriptAction {
            script: {
                banner.visible = flying.visible = false;
                view.vm.LightNextStar();
                view.vm.SetStarFinishedMoving();
            }
        }
        PauseAnimation { duration: Theme.calm }
        ScriptAction { script: view.vm.SetCanShowNextBanner() }
    }
}
