import QtQuick

View {
    id: view

    TimerCard {
        visible: view.vm.TimerVisible
        anchors.horizontalCenter: parent.horizontalCenter
        y: 96
        text: Adapters.IntToTimerString(view.vm.Timeleft)
    }
}
