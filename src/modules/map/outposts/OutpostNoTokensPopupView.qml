import QtQuick

View {
    id: view

    readonly property bool canWatch: next.isOver

    Countdown { id: next; vm: view.vm; running: view.isShown }
    Popup {
        icon: "eagle-emblem"
        tint: Theme.gold
        title: "No tokens left"
        onClosed: view.vm.OnCloseButtonPressed()

        GameText {
            width: parent.width
            horizontalAlignment: Text.AlignHCenter
            text: view.canWatch ? "The eagle temple gives tokens for gifts. An ad brings some at once."
                                : "The eagle temple gives tokens for gifts. The next ad brings some in " + next.text + "."
        }
        AdOfferButton {
            visible: view.canWatch
            width: parent.width
            vm: view.vm
            text: "+" + view.vm.TokenRewardCount + " tokens"
            onClicked: view.vm.OnAdButtonPressed()
        }
        SlabButton {
            visible: !view.canWatch
            anchors.horizontalCenter: parent.horizontalCenter
            text: "OK"
            onClicked: view.vm.OnCloseButtonPressed()
        }
    }
}
