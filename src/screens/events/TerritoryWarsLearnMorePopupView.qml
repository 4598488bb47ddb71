import QtQuick

View {
    id: view

    Popup {
        title: Texts.of("Seasonal.3007.Name", [], "Territory Wars!")
        icon: "flying-flag"
        tint: Theme.battle
        onClosed: view.vm.OnCloseButtonPressed()

        Repeater {
            model: [
                { icon: "village", text: "Capture villages with your empire. The land around them is yours." },
                { icon: "podium", text: "The more land an empire holds, the higher it stands." },
                { icon: "open-treasure-chest", text: "When the season ends, the best empires share the prizes." }
            ]

            DetailRow {
                required property var modelData

                width: parent.width
                icon: modelData.icon
                tint: Theme.build
                text: modelData.text
            }
        }
    }
}
