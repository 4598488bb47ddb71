import QtQuick

View {
    id: view

    readonly property var meter: vm.SpeedUpTimerMeterSubViewModel

    Sheet {
        title: "Speed up"
        icon: "stopwatch"
        tint: Theme.magic
        onClosed: view.vm.OnExitButtonPressed()

        Item {
            id: target

            width: parent.width
            height: 92

            SpriteImage {
                id: picture

                visible: view.vm.ShowSpeedUpTimerMeter
                width: visible ? 92 : 0
                height: 92
                by: "KeyValueToParcelBuildingSprite"
                value: [view.vm.BuildingKind, view.vm.BuildingLevel]
            }
            TimerCard {
                visible: view.vm.ShowSpeedUpTimerMeter
                x: picture.width + Theme.gap
                width: parent.width - x
                anchors.verticalCenter: parent.verticalCenter
                text: view.vm.BuildingNameText + " " + view.meter.TimeLeftText.replace(/ /g, "\u00a0") // on one line
                value: view.meter.PercentageComplete
            }
            Views {
                visible: !view.vm.ShowSpeedUpTimerMeter
                width: parent.width
                height: 88
                anchors.verticalCenter: parent.verticalCenter
                viewModels: [view.vm.BarracksRecruitingQueueViewModel]
            }
            ResyncTimer { vm: view.meter; property: "TimeLeftText"; running: view.isShown && view.vm.ShowSpeedUpTimerMeter }
            ResyncTimer { vm: view.meter; property: "PercentageComplete"; running: view.isShown && view.vm.ShowSpeedUpTimerMeter }
        }
        ScrollList {
            anchors.fill: parent
            anchors.topMargin: target.height + Theme.gap
            model: view.vm.SpeedUpTimers
            delegate: Column {
                id: entry

                required property var row
                required property int index
                // Those in the bag come first, then those that can be had.
                readonly property bool isBought: row.Price !== undefined
                readonly property bool isFirst: index === 0 || isBought !== (view.vm.SpeedUpTimers.at(index - 1)?.Price !== undefined)

                width: ListView.view.width
                spacing: 6

                Title {
                    visible: entry.isFirst
                    font.pixelSize: Theme.normal
                    text: entry.isBought ? "Get more" : "In your bag"
                }
                Views { width: parent.width; viewModels: [entry.row] }
            }
        }
    }
}
