import QtQuick

// Over a building that is under construction.
Item {
    id: view

    required property var vm

    Rectangle {
        visible: view.vm.IsShowing
        anchors.horizontalCenter: parent.horizontalCenter
        anchors.bottom: parent.top
        width: Math.max(76, time.implicitWidth + 20)
        height: 34
        radius: 10
        color: Theme.bar
        border.color: "white"

        GameText {
            id: time

            anchors.horizontalCenter: parent.horizontalCenter
            y: 1
            text: view.vm.TimeLeftText
            strong: true
            color: "white"
            font.pixelSize: Theme.small
        }
        ProgressBar {
            x: 7
            width: parent.width - 14
            height: 8
            anchors.bottom: parent.bottom
            anchors.bottomMargin: 6
            value: view.vm.PercentageComplete
        }
    }
}
