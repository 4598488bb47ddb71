import QtQuick

Item {
    id: view

    required property var vm

    // What stands far ahead may lie above the window: then the arrow waits below the upper edge, and points there.
    readonly property real _top: 76
    readonly property bool _isAbove: y < _top

    Item {
        y: view._isAbove ? (view._top - view.y) / view.scale : 0
        scale: view._isAbove ? 1 / view.scale : 1

        PointingArrow {
            visible: view.vm.IsActive && view.vm.ShouldShow
            from: view._isAbove ? "below" : "above"
            // As large as what it points at, so that it hides nobody who stands behind that.
            scale: Math.max(0.65, Math.min(1, Window.height / 960))
        }
    }
}
