import QtQuick

StartupCard {
    id: view

    // The provider used last time, or none to offer all.
    readonly property int last: view.vm.LastLoginProvider

    title: "Welcome!"

    GameText {
        width: parent.width
        horizontalAlignment: Text.AlignHCenter
        text: "Sign in to keep your realm safe."
    }
    SlabButton {
        width: parent.width
        visible: view.last === 0 || view.last === 2
        tint: Theme.map
        text: "Sign in with Google"
        onClicked: view.vm.OnGoogleLoginButtonClicked()
    }
    SlabButton {
        width: parent.width
        visible: view.last === 0 || view.last === 1
        tint: "#4267b2"
        text: "Sign in with Facebook"
        onClicked: view.vm.OnFacebookLoginButtonClicked()
    }
    SlabButton {
        width: parent.width
        visible: view.vm.ShowAppleLogin && (view.last === 0 || view.last === 3)
        tint: Theme.ink
        text: "Sign in with Apple"
        onClicked: view.vm.OnAppleLoginButtonClicked()
    }
    SlabButton {
        width: parent.width
        visible: view.last !== 0
        tint: Theme.magic
        text: "Use another account"
        onClicked: view.vm.OnUseAnotherLoginButtonPressed()
    }
}
