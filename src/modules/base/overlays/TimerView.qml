import QtQuick

View {
    id: view

    SafeArea {
        Chip {
            icon: "hourglass"
            tint: Theme.battle
            visible: view.vm.TimerVisible
            anchors.horizontalCenter: parent.horizontalCenter
            y: 96
            text: Adapters.IntToTimerString(view.vm.Timeleft)
        }
    }
}
