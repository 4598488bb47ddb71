import QtQuick

// An objective. `celebrate()` shows that it is reached; then its star may fly, and it can go.
Rectangle {
    id: card

    required property var vm
    readonly property alias star: star
    readonly property bool isReached: vm.TaskComplete

    signal celebrated // its star can fly

    function celebrate() {
        party.start();
    }

    implicitWidth: 400
    implicitHeight: texts.height + 20
    radius: 16
    color: vm.TaskComplete ? Theme.pale(Theme.gold) : "white"
    border.color: vm.TaskComplete ? Theme.gold : Theme.paperShade
    border.width: 2
    Behavior on color { ColorAnimation { duration: Theme.slow } }

    SequentialAnimation {
        id: party

        NumberAnimation { target: card; property: "scale"; to: 1.04; duration: Theme.quick; easing.type: Easing.OutQuad }
        NumberAnimation { target: card; property: "scale"; to: 1; duration: Theme.calm; easing.type: Easing.OutBack }
        PauseAnimation { duration: Theme.slow }
        ScriptAction {
            script: {
                card.celebrated();
                if (card.vm) Qt.callLater(card.vm.OnObjectiveCardCompleted); // which ends this card
            }
        }
    }
    Touch {
        anchors.fill: parent
        onTapped: card.vm.OnObjectiveCardTapped()
    }
    Medal {
        id: medal

        x: 10
        anchors.verticalCenter: parent.verticalCenter
        width: 46
        height: 46
        round: false
        border.width: 0
        icon: card.vm.TaskComplete ? "check-mark" : "bullseye"
        tint: card.vm.TaskComplete ? Theme.go : Theme.map
    }
    Column {
        id: texts

        x: 66
        width: prize.x - x - 10
        anchors.verticalCenter: parent.verticalCenter
        spacing: 2

        Row {
            width: parent.width
            spacing: 6

            Title {
                width: Math.min(implicitWidth, parent.width - stars.width - (stars.width ? 6 : 0))
                elide: Text.ElideRight
                font.pixelSize: 18
                text: card.vm.TaskName
            }
            Row {
                id: stars

                anchors.verticalCenter: parent.verticalCenter

                Repeater {
                    model: card.vm.Stars > 1 ? Math.min(3, card.vm.Stars) : 0

                    Icon {
                        required property int index

                        width: 18
                        height: 18
                        name: "round-star"
                        opacity: index < card.vm.StarsLit ? 1 : 0.25
                    }
                }
            }
        }
        GameText {
            width: parent.width
            visible: text !== ""
            opacity: 0.75
            font.pixelSize: 14
            lineHeight: 0.85
            maximumLineCount: 2
            elide: Text.ElideRight
            text: card.vm.TaskDescription
        }
        Item { visible: guide.visible; width: 1; height: 4 }
        ProgressLine {
            width: parent.width - (guide.visible ? guide.width + 8 : 0)
            height: guide.visible ? guide.height : implicitHeight
            value: card.vm.TaskGoal > 0 ? card.vm.TaskValue / card.vm.TaskGoal : 1
            text: card.vm.TaskProgressText
        }
    }
    Rectangle {
        id: guide

        visible: card.vm.HasGuide && !card.vm.TaskComplete
        anchors.right: texts.right
        anchors.bottom: texts.bottom
        width: 84
        height: 30
        radius: 15
        color: Theme.map

        Title {
            anchors.centerIn: parent
            font.pixelSize: 14
            color: "white"
            text: "Show me"
        }
        Touch {
            anchors.fill: parent
            anchors.margins: -7
            onTapped: card.vm.OnInfoButtonPressed()
        }
    }
    Column {
        id: prize

        anchors.right: parent.right
        anchors.rightMargin: 12
        anchors.verticalCenter: parent.verticalCenter
        visible: card.vm.RewardAmount > 0
        spacing: -4

        SpriteImage {
            id: star

            width: 40
            height: 40
            by: "ItemToResourceSprite"
            value: card.vm.RewardType
        }
        Title {
            anchors.horizontalCenter: parent.horizontalCenter
            font.pixelSize: Theme.normal
            text: "+" + card.vm.RewardAmount
        }
    }
}
