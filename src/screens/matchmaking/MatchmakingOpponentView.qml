import QtQuick

View {
    id: view

    OpponentCard {
        vm: view.vm
        anchors.horizontalCenter: parent.horizontalCenter
        y: parent.height * 0.66
    }
}
