import QtQuick
import Game.Engine

Item {
    id: view

    required property var vm

    MouseArea { // nothing beneath is to be tapped
        anchors.fill: parent
        visible: view.vm.IsActive || view.vm.ShowLoadingIcon
    }
    Item {
        anchors.fill: parent
        visible: opacity > 0
        onVisibleChanged: last.source = visible ? picture.source : ""
        opacity: view.vm.IsActive ? 1 : 0
        Behavior on opacity { NumberAnimation { duration: Theme.calm } }

        Rectangle {
            anchors.fill: parent
            visible: view.vm.BackgroundImage.startsWith("#")
            color: visible ? view.vm.BackgroundImage : "transparent"
        }
        Image { // stays while the next one is unpacked
            id: last

            anchors.fill: parent
            fillMode: Image.PreserveAspectCrop
        }
        Image {
            id: picture

            anchors.fill: parent
            source: view.vm.BackgroundImage.startsWith("#") ? "" : view.vm.BackgroundImage
            fillMode: Image.PreserveAspectCrop
            onStatusChanged: if (status !== Image.Loading) last.source = source
        }
        GameText {
            anchors.centerIn: parent
            width: parent.width - 4 * Theme.margin
            horizontalAlignment: Text.AlignHCenter
            wrapMode: Text.Wrap
            font.pixelSize: 26
            color: view.vm.TextColor
            style: Text.Outline
            styleColor: view.vm.OutlineColor
            text: view.vm.CenterText
        }
    }
    Icon {
        anchors.centerIn: parent
        width: 56
        height: 56
        visible: view.vm.ShowLoadingIcon
        name: "clockwise-rotation"
        RotationAnimation on rotation { running: view.vm.ShowLoadingIcon; from: 0; to: 360; duration: 1600; loops: Animation.Infinite }
    }
}
