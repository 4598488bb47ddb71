import QtQuick

View {
    id: view

    Popup {
        id: popup

        closable: false
        title: Texts.of("ItemTypeEnum.51")

        SpriteImage {
            anchors.horizontalCenter: parent.horizontalCenter
            width: 96
            height: 96
            by: "ItemToResourceSprite"
            value: "CrystalHammer"
        }
        MarkupText {
            width: parent.width
            horizontalAlignment: Text.AlignHCenter
            markup: Texts.of("CrystalHammerTutorial")
        }
        SlabButton {
            anchors.horizontalCenter: parent.horizontalCenter
            text: Texts.of("Continue")
            onClicked: view.vm.OnConfirmCrystalHammerClick()
        }
    }
    Connections {
        target: view.vm
        function onTriggerOnClickConfirm() { leave.start(); }
    }
    SequentialAnimation {
        id: leave

        NumberAnimation { target: popup; property: "opacity"; to: 0; duration: Theme.calm }
        ScriptAction { script: view.vm.ExitAnimationFinished() }
        PropertyAction { target: popup; property: "opacity"; value: 1 }
    }
}
