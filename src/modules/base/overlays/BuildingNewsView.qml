import QtQuick

Item {
    id: view

    required property var vm

    Rectangle {
        id: sign

        visible: view.vm.Text !== ""
        anchors.horizontalCenter: parent.horizontalCenter
        y: -height
        width: label.implicitWidth + 2 * Theme.margin
        height: 40
        radius: 12
        color: Theme.go
        border.color: Theme.paper
        border.width: 3

        Title {
            id: label

            anchors.centerIn: parent
            outlined: true
            font.pixelSize: 18
            text: view.vm.Text
        }
        ParallelAnimation {
            running: true

            NumberAnimation { target: sign; property: "scale"; from: 0.4; to: 1; duration: Theme.slow; easing.type: Easing.OutBack }
            NumberAnimation { target: sign; property: "y"; to: -sign.height - 30; duration: 1700; easing.type: Easing.OutCubic }
            SequentialAnimation {
                PauseAnimation { duration: 1400 }
                NumberAnimation { target: sign; property: "opacity"; to: 0; duration: Theme.slow }
            }
        }
    }
}
