import QtQuick
import Game.Engine

View {
    id: view

    AndroidBackButtonHandler {
        removeOnInvoke: false
        onBackButtonFire: view.vm.OnWorldButtonPressed()
    }
    Image {
        anchors.fill: parent
        fillMode: Image.PreserveAspectCrop
        source: view.vm.InterstitialImage

        Touch {
            anchors.fill: parent
            onTapped: view.vm.OnInterstitialClicked()
        }
    }
    SafeZone {
        Column {
            visible: view.vm.Skin >= 0
            y: 32
            width: parent.width

            Title {
                anchors.horizontalCenter: parent.horizontalCenter
                outlined: true
                font.pixelSize: 40
                text: Texts.of("BuildingSkin." + view.vm.Skin + ".skin")
            }
            Title {
                anchors.horizontalCenter: parent.horizontalCenter
                outlined: true
                font.pixelSize: 20
                text: Texts.of("PreviewSkinView.PreviewingYourBase")
            }
        }
        SlabButton {
            x: Theme.margin
            anchors.bottom: parent.bottom
            anchors.bottomMargin: Theme.margin
            icon: "treasure-map"
            tint: Theme.map
            text: Texts.of("WorldButton")
            onClicked: view.vm.OnWorldButtonPressed()
        }
    }
}
