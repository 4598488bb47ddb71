import QtQuick

Item {
    id: view

    required property var vm

    Rectangle {
        anchors.horizontalCenter: parent.horizontalCenter
        y: -height
        visible: view.vm.IsActive
        width: row.width + 20
        height: 38
        radius: 12
        color: Theme.bar
        border.color: "#66ffffff"

        Row {
            id: row

            anchors.centerIn: parent
            spacing: 6

            SpriteImage {
                width: 26
                height: 26
                by: "IntToEmpireSpritePicAdapter"
                value: view.vm.EmpireFlag
            }
            NameTitle {
                anchors.verticalCenter: parent.verticalCenter
                outlined: true
                font.pixelSize: Theme.normal
                width: Math.min(implicitWidth, 180)
                text: view.vm.EmpireName
            }
        }
    }
}
