import QtQuick

View {
    id: view

    Rectangle {
        visible: view.vm.IsActive
        anchors.horizontalCenter: parent.horizontalCenter
        y: parent.height * 0.135
        width: label.implicitWidth + 28
        height: 32
        radius: 16
        color: Theme.bar

        GameText {
            id: label

            anchors.centerIn: parent
            color: "white"
            font.pixelSize: 14
            text: "Slow connection"
        }
    }
}
