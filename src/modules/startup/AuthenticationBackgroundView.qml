import QtQuick

View {
    id: view

    Rectangle {
        anchors.fill: parent
        visible: view.vm.IsActive && view.vm.IsModuleActive
        color: Theme.sky

        Image {
            anchors.fill: parent
            fillMode: Image.PreserveAspectCrop
            source: "qrc:/pictures/welcome.jpg"
        }
        Title {
            anchors.horizontalCenter: parent.horizontalCenter
            y: parent.height * 0.07
            outlined: true
            font.pixelSize: Math.min(64, parent.width / 8)
            text: "Veyra Realms"
        }
    }
}
