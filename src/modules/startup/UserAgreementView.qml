import QtQuick

StartupCard {
    id: view

    title: "Before you enter"

    GameText {
        width: parent.width
        horizontalAlignment: Text.AlignHCenter
        text: "Veyra Realms is played where you are. Please read how we treat you and your data, and agree to it."
    }
    Row {
        width: parent.width
        spacing: Theme.gap

        SlabButton {
            width: (parent.width - parent.spacing) / 2
            tint: Theme.map
            text: "Terms"
            onClicked: view.vm.OnTermsOfServicePressed()
        }
        SlabButton {
            width: (parent.width - parent.spacing) / 2
            tint: Theme.map
            text: "Privacy"
            onClicked: view.vm.OnPrivacyPolicyPressed()
        }
    }
    SlabButton {
        width: parent.width
        text: "I agree"
        onClicked: view.vm.OnAgreeButtonPressed()
    }
}
