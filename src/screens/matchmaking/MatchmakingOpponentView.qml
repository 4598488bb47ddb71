import QtQuick

View {
    id: view

    OpponentCard {
        vm: view.vm
        width: Math.min(380, parent.width - 4 * Theme.margin)
        anchors.horizontalCenter: parent.horizontalCenter
        y: parent.height * 0.66
    }
}
