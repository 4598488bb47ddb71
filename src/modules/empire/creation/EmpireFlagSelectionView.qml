import QtQuick

View {
    id: view

    Popup {
        title: "Choose a flag"
        widest: 460
        onClosed: view.vm.OnCancelClick()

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

                    required property var row

                    width: grid.cell
                    height: width
                    radius: 16
                    color: row.BannerSelected ? Theme.pale(Theme.gold) : "white"
                    border.color: row.BannerSelected ? Theme.gold : Theme.paperShade
                    border.width: row.BannerSelected ? 4 : 2

                    SpriteImage {
                        anchors.fill: parent
                        anchors.margins: 12
                        by: "IntToEmpireSpritePicAdapter"
                        value: flag.row.BannerID
                    }
                    Touch { anchors.fill: parent; onTapped: flag.row.OnSelection() }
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
