import QtQuick

// An arrow beside a building that can be upgraded.
Item {
    id: view

    required property var vm

    Medal {
        visible: opacity > 0
        opacity: view.vm.IsActive && !view.vm.IsFadedOut ? 1 : 0
        anchors.centerIn: parent
        width: 34
        height: 34
        icon: "upgrade"
        tint: Theme.go
        Behavior on opacity { NumberAnimation { duration: Theme.calm } }
    }
}
