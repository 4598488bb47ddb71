import QtQuick
import Game.Engine

View {
    id: view

    readonly property bool runs: view.vm.IsActive

    onRunsChanged: if (runs) progress.restart()

    Item {
        anchors.fill: parent
        visible: view.runs

        AndroidBackButtonHandler {
            visible: view.runs
            removeOnInvoke: false
            onBackButtonFire: view.vm.OnCloseButtonPressed()
        }
        MouseArea { anchors.fill: parent }
        WelcomeScene { visible: view.runs; named: true }
        SafeZone {
            Panel {
                anchors.horizontalCenter: parent.horizontalCenter
                anchors.bottom: parent.bottom
                anchors.bottomMargin: 48
                width: Math.min(420, parent.width - 2 * Theme.margin)
                height: words.height + 2 * padding

                Column {
                    id: words

                    width: parent.width
                    spacing: Theme.gap

                    Medal { anchors.horizontalCenter: parent.horizontalCenter; width: 72; height: 72; icon: "backpack"; tint: Theme.build }
                    Title { width: parent.width; horizontalAlignment: Text.AlignHCenter; wrapMode: Text.WordWrap; font.pixelSize: Theme.huge; text: Texts.of("Ad.Title") }
                    GameText { width: parent.width; horizontalAlignment: Text.AlignHCenter; text: Texts.of("Ad.Text") }
                    ProgressBar { id: bar; width: parent.width; value: 0 }
                    GameText {
                        width: parent.width
                        horizontalAlignment: Text.AlignHCenter
                        strong: true
                        color: view.vm.IsWatched ? Theme.gain : Theme.ink
                        text: Texts.of(view.vm.IsWatched ? "Ad.Watched" : "Ad.Running")
                    }
                }
            }
            CloseButton {
                anchors.right: parent.right
                anchors.top: parent.top
                anchors.margins: Theme.gap
                onClicked: view.vm.OnCloseButtonPressed()
            }
        }
    }
    NumberAnimation { id: progress; target: bar; property: "value"; from: 0; to: 1; duration: 5000 }
}
