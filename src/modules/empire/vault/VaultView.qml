import QtQuick

View {
    id: view

    ResyncTimer { vm: view.vm; property: "NextGiftsIn"; running: view.isShown }
    Sheet {
        title: Texts.of("ImperialBuildingTypeEnum.104")
        subtitle: Texts.of("ImperialBuildingTypeEnum.104.Description")
        by: "SpriteAddressToSprite"
        value: "ImperialCity.ImperialVillage"
        tint: Theme.gold
        onClosed: view.vm.OnExitButtonPressed()
        footer: SlabButton {
            anchors.horizontalCenter: parent.horizontalCenter
            width: Math.min(parent.width, 320)
            height: 60
            wide: true
            usable: view.vm.HasSelectedGifts && view.vm.GiftsRemaining === 0 && !view.vm.IsSending
            text: view.vm.ClaimButtonText
            onClicked: view.vm.OnClaimGiftsButtonPressed()
            onRefused: if (view.vm.GiftsRemaining > 0) view.vm.OnClaimGiftsButtonPressed() // the server says why
        }

        LoadNotice {
            visible: gifts.count === 0
            loading: view.vm.Loading
            icon: "strongbox"
            loadingText: "Opening the vault…"
            emptyText: "The villages have sent nothing yet."
        }
        Rectangle {
            id: banner

            visible: gifts.count > 0

            width: parent.width
            height: 96
            radius: 16
            border.color: Theme.ink
            border.width: 2
            gradient: Gradient {
                GradientStop { position: 0; color: Theme.sky }
                GradientStop { position: 1; color: "#c9e8b4" }
            }

            Column {
                x: 14
                width: parent.width - x - 10
                anchors.verticalCenter: parent.verticalCenter

                CalmTitle { width: parent.width; font.pixelSize: 15; fontSizeMode: Text.HorizontalFit; label: view.vm.YourEmpireControls }
                CalmTitle { width: parent.width; font.pixelSize: 26; fontSizeMode: Text.HorizontalFit; label: view.vm.ControlledVillageCountStr }
                GameText { width: parent.width; font.pixelSize: 14; fontSizeMode: Text.HorizontalFit; text: view.vm.NextGiftsIn }
            }
        }
        GameText {
            id: left

            visible: gifts.count > 0
            anchors.top: banner.bottom
            anchors.topMargin: Theme.gap
            width: parent.width
            horizontalAlignment: Text.AlignHCenter
            strong: true
            text: view.vm.GiftsRemaining > 0 ? "Choose " + view.vm.GiftsRemaining + (view.vm.HasSelectedGifts ? " more" : "") + (view.vm.GiftsRemaining === 1 ? " gift" : " gifts")
                : view.vm.HasSelectedGifts ? "That is all: take them home!"
                : view.vm.ControlledVillageCount > 0 ? "You have taken your gifts. More are on their way."
                : Texts.of("Vault.NoGiftError")
        }
        GridView {
            id: gifts

            anchors.fill: parent
            anchors.topMargin: left.y + left.height
            anchors.rightMargin: -Theme.gap // each has its gap
            clip: true
            cellWidth: width / 3
            cellHeight: 132 + 2 * Theme.gap
            boundsBehavior: Flickable.DragAndOvershootBounds
            model: view.vm.AvailableVaultItems
            delegate: VaultGift { width: gifts.cellWidth; height: gifts.cellHeight }

            ScrollFade { of: gifts }
        }
    }
    VaultRecap { vm: view.vm.VaultRecapViewModel }
}
