import QtQuick

View {
    id: view

    component Gain: Item {
        id: gain

        property alias icon: medal.icon
        property alias tint: medal.tint
        property string title
        property string text

        width: parent.width
        height: 64

        Medal { id: medal; width: 56; height: 56; anchors.verticalCenter: parent.verticalCenter }
        Column {
            x: 68
            width: parent.width - x
            anchors.verticalCenter: parent.verticalCenter
            spacing: -3

            Title { width: parent.width; wrapMode: Text.Wrap; font.pixelSize: 20; text: gain.title }
            GameText { width: parent.width; font.pixelSize: 15; lineHeight: 0.85; text: gain.text }
        }
    }

    Countdown { id: end; vm: view.vm; property: "SecondsToEnd"; running: view.vm.IsOwned }
    Popup {
        title: Texts.of("SpecialOfferTypeEnum.1", [], "Builder Pass")
        widest: 440
        onClosed: view.vm.OnCloseButtonPressed()

        Item {
            width: parent.width
            height: 150

            Rays { anchors.centerIn: parent; width: 220; height: 220; tint: Theme.build }
            SpriteImage {
                anchors.centerIn: parent
                width: 150
                height: 150
                by: "KeyValueToParcelBuildingSprite"
                value: ["BuilderHut", 5]
            }
        }
        Gain {
            icon: "hammer-nails"
            tint: Theme.build
            title: Texts.of("BuilderPass.Builder.Title", [], "A second builder")
            text: Texts.of("BuilderPass.Builder.Text", [], "Two buildings rise at the same time.")
        }
        Gain {
            icon: "rune-stone"
            tint: Theme.runes
            title: Texts.of("BuilderPass.Runes.Title", [view.vm.RuneRewardAmount], "{0} runes every day")
            text: Texts.of("BuilderPass.Runes.Text", [], "Collect them in the shop, from today on.")
        }
        GameText {
            width: parent.width
            horizontalAlignment: Text.AlignHCenter
            font.pixelSize: 14
            opacity: 0.8
            text: !view.vm.IsOwned ? view.vm.Description
                : Texts.of("BuilderPass.Yours", [end.text], "It is yours for another {0}.")
        }
        SlabButton {
            visible: !view.vm.IsOwned
            width: parent.width
            height: 62
            wide: true
            pays: true
            usable: view.vm.LocalizedPrice !== ""
            text: view.vm.LocalizedPrice || "..."
            onClicked: view.vm.OnBuyButtonPressed()
        }
    }
    InAppPurchaseValidatingSubView {
        anchors.fill: parent
        vm: view.vm.ValidatingSubViewModel
    }
}
