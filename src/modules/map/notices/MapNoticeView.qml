import QtQuick

View {
    id: view

    Popup {
        closable: false
        onBackPressed: view.vm.OnConfirmClick()
        title: Texts.of(view.vm.Key + ".Title")
        icon: view.vm.Icon
        tint: Theme[view.vm.Tint]

        GameText {
            width: parent.width
            horizontalAlignment: Text.AlignHCenter
            text: Texts.of(view.vm.Key + ".Text")
        }
        SlabButton {
            anchors.horizontalCenter: parent.horizontalCenter
            text: Texts.of("Continue")
            onClicked: view.vm.OnConfirmClick()
        }
    }
}
