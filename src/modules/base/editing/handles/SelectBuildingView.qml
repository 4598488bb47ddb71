import QtQuick

// Over a building of another player.
Item {
    id: view

    required property var vm

    BuildingLabel {
        visible: view.vm.IsActive
        anchors.horizontalCenter: parent.horizontalCenter
        anchors.bottom: parent.top
        building: view.vm.BuildingName
        detail: "Level " + view.vm.BuildingLevel
    }
}
