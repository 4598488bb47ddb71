import QtQuick

View {
    id: view

    Panel {
        width: Math.min(360, view.width - 2 * Theme.margin)
        height: label.height + 2 * padding
        anchors.horizontalCenter: parent.horizontalCenter
        y: parent.height * 0.62

        GameText {
            id: label

            width: parent.width
            horizontalAlignment: Text.AlignHCenter
            text: view.vm.UpgradeBuildingText
        }
    }
}
