import QtQuick

Item {
    required property var vm

    Text { text: vm.Title ? "a" : "b" }
    Text { text: vm.Alarm.Hours; parent: vm.Alarm }
    Text { text: vm.Alarm.Huors ? "a" : "b" }
    // vm.InComment does no harm
    MouseArea { onClicked: vm.OnBreakClickd() }
}
