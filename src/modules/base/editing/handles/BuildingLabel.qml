import QtQuick

// Which building this is, and something about it.
Rectangle {
    id: root

    property int building // its type
    property string detail

    implicitWidth: Math.max(title.implicitWidth, line.implicitWidth) + 2 * Theme.margin
    implicitHeight: 50
    radius: 12
    color: Theme.bar
    border.color: "#66ffffff"

    Adapted {
        id: name

        by: "ParcelBuildingTypeEnumToNameStringAdapter"
        value: root.building
    }
    Title {
        id: title

        anchors.horizontalCenter: parent.horizontalCenter
        y: 6
        color: "white"
        text: Theme.named(name.result || "")
    }
    GameText {
        id: line

        anchors.horizontalCenter: parent.horizontalCenter
        y: 27
        color: "#f8d999"
        font.pixelSize: Theme.small
        text: root.detail
    }
}
