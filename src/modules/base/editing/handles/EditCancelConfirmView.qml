import QtQuick
import Game.Toolkit

// On both sides of a new building: give it up, or keep it. Where the building leaves the screen, or hides behind what
// stands at its edges, they stay within reach.
Item {
    id: view

    required property var vm

    function stay(at, size, first, last) {
        const half = size / 2 * scale;
        return (Math.max(first + half, Math.min(at, last - half)) - at) / scale - size / 2;
    }

    ScreenMargins { id: screen }
    Row {
        readonly property real begin: screen.leftMargin + Theme.margin
        readonly property real end: Window.width - screen.rightMargin - Theme.margin

        visible: view.vm.IsShowing
        x: view.stay(view.x, width, begin, end)
        y: view.stay(view.y, height, screen.topMargin + 60, Window.height - screen.bottomMargin - 205)
        spacing: Math.min(8 + 62 * view.vm.BuildingSize, (end - begin) / view.scale - 2 * cancel.width)

        RoundButton {
            id: cancel

            icon: "cross-mark"
            tint: Theme.battle
            usable: !view.vm.DisableCancelButton
            onClicked: view.vm.OnCancelButtonPressed()
        }
        RoundButton {
            icon: "check-mark"
            pays: true
            usable: view.vm.CanClickConfirm
            cooldown: LastTap.quick // the next wall stands there at once: the second of two taps does not build it
            onClicked: view.vm.OnConfirmButtonPressed()

            AlertIconView { vm: view.vm.EditCancelConfirmViewModelAlertIcon; anchors.right: parent.right }
        }
    }
}
