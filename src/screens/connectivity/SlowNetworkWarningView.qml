import QtQuick

View {
    id: view

    SafeArea {
        Rectangle {
            visible: view.vm.IsActive
            anchors.horizontalCenter: parent.horizontalCenter
            y: 172 // below what battles show at the top, above most panels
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
}
