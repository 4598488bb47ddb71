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
                text: view.vm.BuildingNameText + " " + view.meter.TimeLeftText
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
            delegate: Views {
                required property var row

                width: ListView.view.width
                viewModels: [row]
            }
        }
    }
}
