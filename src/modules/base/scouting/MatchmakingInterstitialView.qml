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
    SafeArea {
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
