import QtQuick

View {
    id: view

    SafeZone {
        visible: view.vm.IsShown

        GameText {
            anchors.right: parent.right
            anchors.bottom: parent.bottom
            anchors.rightMargin: Theme.gap
            color: "white"
            style: Text.Outline
            styleColor: Theme.bar
            font.pixelSize: 11
            text: view.vm.Text
        }
    }
}
