import QtQuick

// Points at a building from above.
Item {
    id: view

    required property var vm

    AlertIconView {
        vm: view.vm.AlertIcon
        of: view
        anchors.horizontalCenter: parent.horizontalCenter
        anchors.bottom: parent.top
    }
}
