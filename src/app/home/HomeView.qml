import QtQuick

View {
    id: view

    Image {
        anchors.fill: parent
        fillMode: Image.PreserveAspectCrop
        source: "qrc:/pictures/welcome.jpg"
    }
    Rectangle {
        x: Theme.margin
        y: 66
        width: 200
        height: 54
        radius: 12
        color: Theme.bar
        border.color: "#66ffffff"
        border.width: 1

        Medal {
            id: medal

            x: 6
            anchors.verticalCenter: parent.verticalCenter
            width: 42
            height: 42
            round: false
            icon: "crown"
        }
        Title {
            x: 58
            y: 8
            width: parent.width - x - 8
            elide: Text.ElideRight
            color: "white"
            font.pixelSize: 18
            text: view.vm.PlayerName
        }
        GameText {
            x: 58
            y: 28
            color: "#f8d999"
            font.pixelSize: 13
            text: "Great hall " + view.vm.GreatHallLevel
        }
    }
    Row {
        anchors.horizontalCenter: parent.horizontalCenter
        anchors.bottom: parent.bottom
        anchors.bottomMargin: Theme.margin
        spacing: Theme.margin

        SlabButton {
            icon: "castle"
            tint: Theme.build
            text: "My base"
            onClicked: view.vm.OnBaseClicked()
        }
        SlabButton {
            icon: "exit-door"
            tint: Theme.idle
            text: "Log out"
            onClicked: view.vm.OnLogOutClicked()
        }
    }
}
