import QtQuick

StartupCard {
    id: view

    // The provider used last time, or none to offer all.
    readonly property string last: view.vm.LastLoginProvider

    // A provider's button, with its letter.
    component Provider: SlabButton {
        id: button

        property string letter

        width: parent.width

        Rectangle {
            visible: button.width > 280 // or it would cover the label
            x: 14
            y: button.pressed ? 13 : 8
            width: 32
            height: 32
            radius: 16

            Title {
                anchors.centerIn: parent
                color: button.tint
                font.pixelSize: 22
                text: button.letter
            }
        }
    }

    title: "Welcome!"

    GameText {
        width: parent.width
        horizontalAlignment: Text.AlignHCenter
        text: "Sign in to keep your realm safe."
    }
    Provider {
        letter: "G"
        visible: view.last === "None" || view.last === "Google"
        tint: Theme.map
        text: "Sign in with Google"
        onClicked: view.vm.OnGoogleLoginButtonClicked()
    }
    Provider {
        letter: "f"
        visible: view.last === "None" || view.last === "Facebook"
        tint: "#4267b2"
        text: "Sign in with Facebook"
        onClicked: view.vm.OnFacebookLoginButtonClicked()
    }
    Provider {
        letter: "A"
        visible: view.vm.ShowAppleLogin && (view.last === "None" || view.last === "Apple")
        tint: Theme.ink
        text: "Sign in with Apple"
        onClicked: view.vm.OnAppleLoginButtonClicked()
    }
    SlabButton {
        width: parent.width
        visible: view.last !== "None"
        tint: Theme.magic
        text: "Use another account"
        onClicked: view.vm.OnUseAnotherLoginButtonPressed()
    }
}
