import QtQuick

// A choice among a few, with an arrow to each side.
Item {
    id: field

    required property var vm
    property string label

    implicitWidth: 400
    implicitHeight: 50

    component Arrow: SlabButton {
        property real turn

        width: 50
        height: 48
        wide: true
        tint: Theme.map

        Icon { anchors.centerIn: parent; anchors.verticalCenterOffset: -3; width: 24; height: 24; rotation: parent.turn; name: "plain-arrow" }
    }
    GameText {
        width: parent.width * 0.3
        anchors.verticalCenter: parent.verticalCenter
        lineHeight: 0.85
        strong: true
        text: field.label
    }
    Row {
        x: parent.width * 0.32
        width: parent.width - x
        spacing: 6

        Arrow { turn: 90; onClicked: field.vm.LeftArrowClick() }
        Rectangle {
            width: parent.width - 2 * (50 + parent.spacing)
            height: 46
            radius: 14
            color: "white"
            border.color: Theme.paperShade
            border.width: 2

            Title {
                anchors.centerIn: parent
                width: parent.width - 12
                height: parent.height - 6
                horizontalAlignment: Text.AlignHCenter
                verticalAlignment: Text.AlignVCenter
                wrapMode: Text.WordWrap
                lineHeight: 0.85
                fontSizeMode: Text.Fit
                minimumPixelSize: 10
                font.pixelSize: Theme.normal
                text: field.vm.CurrentEntry
            }
        }
        Arrow { turn: -90; onClicked: field.vm.RightArrowClick() }
    }
}
