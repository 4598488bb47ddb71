import QtQuick

View {
    id: view

    SafeZone {
        Chip {
            icon: "hourglass"
            tint: Theme.battle
            visible: view.vm.TimerVisible
            anchors.horizontalCenter: parent.horizontalCenter
            anchors.bottom: parent.bottom
            anchors.bottomMargin: 170 // above the build button
            text: Adapters.IntToTimerString(view.vm.Timeleft)
        }
    }
}
