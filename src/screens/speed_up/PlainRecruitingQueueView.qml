import QtQuick

TimerCard {
    required property var vm

    icon: "barracks-tent"
    tint: Theme.battle
    text: vm.TroopCount ? vm.TroopCount + " in training: " + vm.TotalWaitTimeText : "Nobody is in training"

    ResyncTimer { vm: parent.vm; property: "TotalWaitTimeText" }
}
