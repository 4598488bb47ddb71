import QtQuick

View {
    id: view

    readonly property Countdown next: start.isOver ? end : start
    readonly property bool isWaiting: vm.TaskList.count === 0 && !next.isOver

    // Reached objectives celebrate one after another, and each sends its star to the prize.
    property var _reached: []
    property int _flying: 0

    function _fly(from) {
        const flight = flyingStar.createObject(view, {
            from: view.mapFromItem(from, from.width / 2, from.height / 2),
            to: view.mapFromItem(meter.medal, meter.medal.width / 2, meter.medal.height / 2)
        });
        ++_flying;
        flight.arrived.connect(() => {
            --view._flying;
            meter.fill();
        });
    }

    Countdown { id: start; vm: view.vm; property: "SecondsUntilActive"; running: view.isShown }
    Countdown { id: end; vm: view.vm; running: view.isShown }
    Timer {
        interval: 300
        repeat: true
        running: view.hasArrived && view._reached.length > 0
        triggeredOnStart: true
        onTriggered: {
            const card = view._reached[0];
            view._reached = view._reached.slice(1);
            card.celebrate?.(); // unless it has gone
        }
    }
    Component {
        id: flyingStar

        FlyingResource { by: "ItemToResourceSprite"; value: "ObjectivePoint"; time: 0.9 }
    }

    Sheet {
        title: "Today's objectives"
        subtitle: !start.isOver && view.vm.TaskList.count > 0 ? "They begin in " + start.text
            : !view.next.isOver ? "New ones in " + view.next.text : "Reach them to open the chest"
        icon: "bullseye"
        tint: Theme.go
        onClosed: view.vm.OnExitButtonPressed()

        Rectangle {
            id: prize

            width: parent.width
            height: 118
            radius: 16
            color: Theme.pale(Theme.gold)
            border.color: Theme.gold
            border.width: 2
            clip: true

            Rays {
                visible: meter.canClaim
                anchors.centerIn: chest
                width: 190
                height: 190
            }
            SpriteImage {
                id: chest

                anchors.right: parent.right
                anchors.rightMargin: 10
                anchors.verticalCenter: parent.verticalCenter
                width: 92
                height: 92
                by: "KeyValueToBuildingTypeSprite"
                value: ["EpicLootCrate", 1]

                SequentialAnimation on rotation {
                    running: meter.canClaim && view.isShown
                    loops: Animation.Infinite
                    alwaysRunToEnd: true
                    NumberAnimation { to: 7; duration: 80 }
                    NumberAnimation { to: -7; duration: 160 }
                    NumberAnimation { to: 0; duration: 80 }
                    PauseAnimation { duration: 1200 }
                }
                Touch {
                    anchors.fill: parent
                    onTapped: view.vm.OnObjectiveAwardPressed()
                }
            }
            AwardMeter {
                id: meter

                x: 12
                y: 10
                width: chest.x - x - 10
                progress: view.vm.PercentageComplete
                text: view.vm.ObjectivesText
                canCollect: view.vm.CanCollectReward
                coming: view._flying + view._reached.length
            }
            SlabButton {
                x: 12
                y: parent.height - height - 8
                width: meter.width
                height: 48
                tint: Theme.build
                text: "Open chest"
                usable: meter.canClaim
                onClicked: view.vm.OnObjectiveAwardPressed()
                onRefused: view.vm.OnObjectiveAwardPressed()
            }
        }
        LoadNotice {
            visible: view.vm.TaskList.count === 0 && (isLoading || hasFailed)
            anchors.verticalCenterOffset: prize.height / 2
            loading: view.vm.Loading
        }
        Column {
            visible: view.vm.TaskList.count === 0 && !view.vm.Loading.IsLoading && !view.vm.Loading.HasFailed
            anchors.centerIn: parent
            anchors.verticalCenterOffset: prize.height / 2
            width: parent.width
            spacing: Theme.gap

            Medal {
                anchors.horizontalCenter: parent.horizontalCenter
                width: 84
                height: 84
                icon: view.isWaiting ? "hourglass" : "check-mark"
                tint: view.isWaiting ? Theme.map : Theme.go
            }
            Title {
                width: parent.width
                horizontalAlignment: Text.AlignHCenter
                text: "All done for today!"
            }
            GameText {
                width: parent.width
                horizontalAlignment: Text.AlignHCenter
                text: view.isWaiting ? "New objectives in " + view.next.text : "New objectives are on their way."
            }
        }
        ScrollList {
            anchors.fill: parent
            anchors.topMargin: prize.height + Theme.gap
            model: view.vm.TaskList
            opacity: start.isOver ? 1 : 0.5
            delegate: TaskListEntryView {
                id: card

                width: ListView.view.width
                Component.onCompleted: if (isReached) view._reached = [...view._reached, card]
                onIsReachedChanged: if (isReached) view._reached = [...view._reached, card]
                onCelebrated: view._fly(card.star)
            }
            remove: Transition {
                NumberAnimation { property: "opacity"; to: 0; duration: Theme.calm }
                NumberAnimation { property: "x"; to: 60; duration: Theme.calm; easing.type: Easing.InQuad }
            }
            displaced: Transition {
                NumberAnimation { properties: "x,y"; duration: Theme.slow; easing.type: Easing.OutQuad }
            }
        }
    }
}
