import QtQuick

View {
    id: view

    SafeArea {
        Rectangle {
            visible: view.vm.IsActive
            // Below what battles show at the top, above most panels, and beside the name of the game.
            x: Theme.margin
            y: 172
            width: label.implicitWidth + 20
            height: 30
            radius: 15
            color: Theme.bar

            GameText {
                id: label

                anchors.centerIn: parent
                color: "white"
                font.pixelSize: 13
                text: "Slow connection"
            }
        }
    }
}
