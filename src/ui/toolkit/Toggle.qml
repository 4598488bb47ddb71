import QtQuick

Rectangle {
    id: root

    property bool on: false

    signal toggled(bool on)

    implicitWidth: 72
    implicitHeight: 36
    radius: height / 2
    color: on ? Theme.go : Theme.idle
    border.color: Theme.ink
    border.width: 3
    Behavior on color { ColorAnimation { duration: Theme.quick } }

    Rectangle {
        x: root.on ? root.width - width - 5 : 5
        anchors.verticalCenter: parent.verticalCenter
        width: 26
        height: 26
        radius: 13
        color: Theme.paper
        Behavior on x { NumberAnimation { duration: Theme.quick } }
    }
    Touch {
        anchors.fill: parent
        anchors.margins: -4
        onTapped: root.toggled(!root.on)
    }
}
