import QtQuick
import Game.Engine

// Lies over the citizen who has come.
View {
    id: view

    function _announce() { if (isShown) Sounds.play("SoundsEffects.CitizenCollectionChime"); }
    onIsShownChanged: _announce()
    Component.onCompleted: _announce()

    AndroidBackButtonHandler {
        removeOnInvoke: false
        onBackButtonFire: view.vm.OnContinuePressed()
    }
    MouseArea { anchors.fill: parent }
    SafeZone {
        id: all

        opacity: view.vm.ContinueButtonPressedTrigger ? 0 : 1
        Behavior on opacity { NumberAnimation { duration: Theme.calm } }

        Ribbon {
            id: news

            anchors.horizontalCenter: parent.horizontalCenter
            y: parent.height * 0.1
            large: true
            text: "A new citizen!"

            KeepClear { anchors.fill: parent }
            NumberAnimation on scale { running: view.isShown; from: 0.4; to: 1; duration: Theme.slow; easing.type: Easing.OutBack }
        }
        Panel {
            anchors.horizontalCenter: parent.horizontalCenter
            anchors.bottom: parent.bottom
            anchors.bottomMargin: Theme.margin
            width: Math.min(parent.width - 2 * Theme.margin, 420)
            height: column.height + 2 * padding

            Column {
                id: column

                width: parent.width
                spacing: Theme.gap

                Row {
                    anchors.horizontalCenter: parent.horizontalCenter
                    spacing: 34
                    scale: Math.min(1, parent.width / width)

                    Repeater {
                        model: [
                            { icon: "meeple-group", tint: Theme.build, amount: view.vm.CitizenCountShown, more: "", text: "Citizens" },
                            { icon: "two-coins", tint: Theme.gold, amount: view.vm.TaxRateShown, more: view.vm.TaxIncreaseString, text: "Gold an hour" }
                        ]
                        delegate: Row {
                            id: figure

                            required property var modelData

                            spacing: 8

                            Medal {
                                width: 52
                                height: 52
                                icon: figure.modelData.icon
                                tint: figure.modelData.tint
                            }
                            Column {
                                Row {
                                    spacing: 6

                                    Title { font.pixelSize: 26; text: Adapters.IntToNumberString(figure.modelData.amount) }
                                    Title { font.pixelSize: 18; color: Theme.gain; text: figure.modelData.more; y: 6 }
                                }
                                GameText { font.pixelSize: 14; text: figure.modelData.text }
                            }
                        }
                    }
                }
                SlabButton {
                    width: parent.width
                    wide: true
                    text: "Continue"
                    onClicked: view.vm.OnContinuePressed()
                }
            }
        }
    }
    Confetti { running: view.isShown }
}
