import QtQuick

View {
    id: view

    Popup {
        icon: "crown"
        tint: Theme.gold
        title: Texts.of("RateGameView.Title")
        onClosed: view.vm.OnLaterButtonPressed()

        GameText {
            width: parent.width
            horizontalAlignment: Text.AlignHCenter
            text: Texts.of("RateGameView.Message")
        }
        Row {
            anchors.horizontalCenter: parent.horizontalCenter

            Repeater {
                model: 5

                Item {
                    id: star

                    required property int index
                    readonly property bool lit: index < view.vm.AmountOfStars

                    width: Math.min(60, (view.width - 80) / 5)
                    height: 60

                    Medal {
                        anchors.centerIn: parent
                        width: parent.width - 6
                        height: width
                        icon: "round-star"
                        tint: star.lit ? Theme.gold : Theme.paperShade
                        scale: star.lit ? 1 : 0.86
                        Behavior on scale { NumberAnimation { duration: Theme.calm; easing.type: Easing.OutBack } }
                    }
                    Touch { anchors.fill: parent; onTapped: view.vm.OnStarPressed(star.index + 1) }
                }
            }
        }
        Row {
            anchors.horizontalCenter: parent.horizontalCenter
            spacing: Theme.gap

            SlabButton { text: Texts.of("Later"); tint: Theme.map; onClicked: view.vm.OnLaterButtonPressed() }
            SlabButton { text: Texts.of("RateGameView.Submit"); usable: view.vm.AmountOfStars > 0 && view.vm.CanInteract; onClicked: view.vm.OnSubmitButtonPressed() }
        }
    }
}
