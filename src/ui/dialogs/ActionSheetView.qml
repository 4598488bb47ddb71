import QtQuick
import Game.Engine

View {
    id: view

    enter: ParallelAnimation {
        NumberAnimation { target: view; property: "opacity"; to: 1; duration: 0 }
        NumberAnimation { target: slide; property: "y"; from: panel.height; to: 0; duration: Theme.slow; easing.type: Easing.OutCubic }
    }
    exit: ParallelAnimation {
        NumberAnimation { target: view; property: "opacity"; to: 0; duration: Theme.calm }
        NumberAnimation { target: slide; property: "y"; to: panel.height; duration: Theme.calm; easing.type: Easing.InCubic }
    }

    AndroidBackButtonHandler {
        removeOnInvoke: false
        onBackButtonFire: view.vm.OnCancelClicked()
    }
    Scrim { onClicked: view.vm.OnCancelClicked() }
    SafeZone {
        Panel {
            id: panel

            width: Math.min(parent.width - 2 * Theme.gap, 480)
            height: column.height + 2 * padding
            anchors.horizontalCenter: parent.horizontalCenter
            anchors.bottom: parent.bottom
            anchors.bottomMargin: Theme.gap
            transform: Translate { id: slide }

            Column {
                id: column

                width: parent.width
                spacing: Theme.gap

                Title {
                    visible: text !== ""
                    width: parent.width
                    horizontalAlignment: Text.AlignHCenter
                    wrapMode: Text.WordWrap
                    font.pixelSize: text.length > 40 ? Theme.large : Theme.huge
                    text: view.vm.Title
                }
                MarkupText {
                    visible: markup !== ""
                    width: parent.width
                    horizontalAlignment: Text.AlignHCenter
                    markup: view.vm.Message
                }
                ListView {
                    id: list

                    width: parent.width
                    height: Math.min(contentHeight, view.height * 0.5)
                    interactive: contentHeight > height
                    clip: interactive
                    spacing: 8
                    model: view.vm.ButtonViewModels
                    delegate: ListRow {
                        required property var modelData

                        width: ListView.view.width
                        height: modelData.Line ? 68 : 54
                        title: modelData.Text
                        subtitle: modelData.Line
                        icon: modelData.Icon
                        chosen: modelData.Selected
                        onClicked: modelData.OnButtonClicked()
                    }

                    ScrollFade { of: list }
                }
                Row {
                    visible: view.vm.CancelButtonActive || view.vm.AcceptButtonActive
                    anchors.horizontalCenter: parent.horizontalCenter
                    topPadding: 4
                    spacing: Theme.gap

                    SlabButton {
                        visible: view.vm.CancelButtonActive
                        text: view.vm.CancelButtonText
                        tint: Theme.battle
                        onClicked: view.vm.OnCancelClicked()
                    }
                    SlabButton {
                        visible: view.vm.AcceptButtonActive
                        text: view.vm.AcceptButtonText
                        usable: view.vm.AcceptButtonInteractable
                        onClicked: view.vm.OnAcceptClicked()
                    }
                }
            }
        }
    }
}
