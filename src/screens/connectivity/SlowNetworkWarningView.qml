import QtQuick

View {
    id: view

    SafeArea {
        Rectangle {
            visible: view.vm.IsActive
            // Below what battles show at the left, above short texts and most panels, and beside the name of the
            // game.
            x: Theme.margin
            y: 140
            width: label.implicitWidth + 20
            height: 28
            radius: 14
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
