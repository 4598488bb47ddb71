import QtQuick

// A figure with its bar: what the building has now, and what the upgrade adds.
DetailRow {
    id: stat

    required property var vm

    by: "StatTypeEnumToSprite"
    value: vm.StatType
    text: vm.StatString

    ProgressBar {
        width: parent.width
        value: stat.vm.NextStatPercentFull
        fill: Theme.build

        ProgressBar {
            anchors.fill: parent
            color: "transparent"
            value: stat.vm.CurrentStatPercentFull
        }
    }
}
