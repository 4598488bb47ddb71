import QtQuick

View {
    id: view

    MapPlace {
        place: 4

        ObjectiveButton {
            anchors.fill: parent
            vm: view.vm
        }
    }
}
