import QtQuick
import Game.Engine

View {
    id: view

    AndroidBackButtonHandler {
        removeOnInvoke: false
        onBackButtonFire: view.vm.OnBackButtonPressed()
    }
    SafeZone {
        Panel {
            anchors.horizontalCenter: parent.horizontalCenter
            anchors.bottom: parent.bottom
            anchors.bottomMargin: Theme.margin
            width: Math.min(parent.width - 2 * Theme.margin, 460)
            height: column.height + 2 * padding

            Column {
                id: column

                width: parent.width
                spacing: Theme.gap

                Title {
                    width: parent.width
                    horizontalAlignment: Text.AlignHCenter
                    font.pixelSize: Theme.huge
                    text: view.vm.SkinTitle
                }
                GameText {
                    width: parent.width
                    horizontalAlignment: Text.AlignHCenter
                    text: Texts.of("PreviewSkinView.PreviewingYourBase")
                }
                Row {
                    width: parent.width
                    spacing: Theme.gap

                    SlabButton {
                        width: (parent.width - parent.spacing) / 2
                        height: parent.height
                        wide: true
                        icon: "return-arrow"
                        tint: Theme.map
                        text: "Take it off"
                        onClicked: view.vm.OnBackButtonPressed()
                    }
                    SlabButton {
                        width: (parent.width - parent.spacing) / 2
                        wide: true
                        icon: "shop"
                        text: "Get it"
                        onClicked: view.vm.OnPurchaseButtonPressed()
                    }
                }
            }
        }
    }
}
