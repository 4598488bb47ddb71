import QtQuick

View {
    id: view

    MapPlace {
        place: 3

        ShopButton {
            anchors.fill: parent
            vm: view.vm
        }
    }
}
