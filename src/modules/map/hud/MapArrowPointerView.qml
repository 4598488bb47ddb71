import QtQuick

Item {
    id: view

    required property var vm

    PointingArrow {
        visible: view.vm.IsActive && view.vm.ShouldShow
        // As large as what it points at, so that it hides nobody who stands behind that.
        scale: Math.max(0.65, Math.min(1, Window.height / 960))
    }
}
