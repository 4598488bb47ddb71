import QtQuick
import Game.Engine

View {
    id: view

    AndroidBackButtonHandler {
        removeOnInvoke: false
        onBackButtonFire: view.vm.OnBackButtonPressed()
    }
    SafeZone {
        Rectangle {
            visible: view.vm.IsOwned
            x: Theme.margin
            y: Theme.margin
            width: Math.min(parent.width - 2 * Theme.margin, 330)
            height: 76
            radius: 16
            color: Theme.bar
            border.color: "#66ffffff"

            SpriteImage {
                id: avatar

                x: 8
                anchors.verticalCenter: parent.verticalCenter
                width: 60
                height: 60
                by: "IntToProfilePicSpriteAdapter"
                value: view.vm.AvatarID
            }
            NameTitle {
                x: 78
                y: 12
                width: parent.width - x - 12
                color: "white"
                font.pixelSize: 22
                text: view.vm.Username
            }
            GameText {
                x: 78
                y: 40
                color: "#f8d999"
                text: Texts.of("VisitBase.Visiting")
            }
        }
        Row {
            anchors.horizontalCenter: parent.horizontalCenter
            anchors.bottom: parent.bottom
            anchors.bottomMargin: Theme.margin
            spacing: Theme.gap

            SlabButton {
                icon: "return-arrow"
                tint: Theme.map
                text: Texts.of("Back")
                onClicked: view.vm.OnBackButtonPressed()
            }
            SlabButton {
                visible: view.vm.IsOwned
                icon: "id-card"
                tint: Theme.magic
                text: Texts.of("VisitBase.Profile")
                onClicked: view.vm.OnViewProfileButtonPressed()
            }
            SlabButton {
                visible: view.vm.CanAttack
                width: 190
                icon: "crossed-swords"
                tint: Theme.battle
                text: "Attack"
                onClicked: view.vm.OnAttackButtonPressed()
            }
        }
    }
}
