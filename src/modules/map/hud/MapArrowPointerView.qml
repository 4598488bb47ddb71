import QtQuick

Item {
    id: view

    required property var vm

    PointingArrow { visible: view.vm.IsActive && view.vm.ShouldShow }
}
