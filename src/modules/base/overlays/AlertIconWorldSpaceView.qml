import QtQuick

// Points at a building from above.
Item {
    id: view

    required property var vm
    readonly property bool isBubbleShown: vm.Bubble !== null && vm.Bubble.IsActive && !vm.Bubble.IsFadedOut

    Item {
        id: top // of the building, or of the bubble that stands on it

        y: view.isBubbleShown ? -62 : 10 // on the roof, not on what stands behind it
        Behavior on y { NumberAnimation { duration: Theme.calm } }

        AlertIconView {
            vm: view.vm.AlertIcon
            of: top
            anchors.horizontalCenter: parent.horizontalCenter
            anchors.bottom: parent.top
        }
    }
}
