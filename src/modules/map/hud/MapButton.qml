import QtQuick

// A button of the map at its place.
MapPlace {
    id: root

    property string icon
    property string text
    property color tint: Theme.go
    property var alertIcon: null
    property bool pointedAt: false

    signal clicked

    SlabButton {
        anchors.fill: parent
        icon: root.icon
        text: root.text
        tint: root.tint
        onClicked: root.clicked()

        PointingArrow { visible: root.pointedAt }
        AlertIconView {
            vm: root.alertIcon
            anchors.horizontalCenter: parent.right
            anchors.horizontalCenterOffset: -6
            y: -8
        }
    }
}
