import QtQuick

View {
    id: view

    Popup {
        title: "Choose a flag"
        widest: 460
        onClosed: view.vm.OnExitClick()

        Grid {
            id: grid

            readonly property real cell: Math.floor((width - 2 * spacing) / 3)

            width: parent.width
            columns: 3
            spacing: Theme.gap

            Repeater {
                model: view.vm.EmpireFlags

                Rectangle {
                    id: flag

                    required property var vm

                    width: grid.cell
                    height: width
                    radius: 16
                    color: vm.BannerSelected ? Qt.lighter(Theme.gold, 1.5) : "white"
                    border.color: vm.BannerSelected ? Theme.gold : Theme.paperShade
                    border.width: vm.BannerSelected ? 4 : 2

                    SpriteImage {
                        anchors.fill: parent
                        anchors.margins: 12
                        by: "IntToEmpireSpritePicAdapter"
                        value: flag.vm.BannerID
                    }
                    Touch { anchors.fill: parent; onTapped: flag.vm.OnSelection() }
                }
            }
        }
        SlabButton {
            width: parent.width
            wide: true
            text: "Done"
            onClicked: view.vm.OnExitClick()
        }
    }
}
