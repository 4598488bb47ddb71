import QtQuick

// Who plays: below the resource bars.
Rectangle {
    id: root

    property string name
    property string detail

    x: Theme.margin
    y: 66
    width: 200
    height: 54
    radius: 12
    color: Theme.bar
    border.color: "#66ffffff"
    border.width: 1

    Medal {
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
        text: root.name
    }
    GameText {
        x: 58
        y: 28
        color: "#f8d999"
        font.pixelSize: 13
        text: root.detail
    }
}
