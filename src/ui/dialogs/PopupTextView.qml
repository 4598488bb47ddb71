import QtQuick

Item {
    id: view

    required property var vm

    Notice {
        id: notice

        visible: view.vm.IsActive
        rank: 0
        wanted: (1 - view.vm.Position) * parent.height - bar.height / 2
        least: Math.min(line.implicitWidth + 36, 200)

        Rectangle {
            id: bar

            // Red is to be read on ink.
            readonly property color tint: view.vm.TextColor.r > 0.7 && view.vm.TextColor.g < 0.3 ? "#ff9a90" : Qt.alpha(view.vm.TextColor, 1)

            width: Math.min(line.implicitWidth + 36, notice.room)
            height: label.height + (notice.isTight ? 4 : 20)
            radius: 12
            color: Theme.bar
            border.color: "#66ffffff"
            border.width: 1
            opacity: Math.min(1, 4 * view.vm.TextColor.a) // to be read until it is nearly gone

            // All in one line. A text with pictures tells another width while it is given one.
            MarkupText { id: line; visible: false; strong: true; font.pixelSize: label.font.pixelSize; markup: view.vm.Text }
            MarkupText {
                id: label

                anchors.centerIn: parent
                width: parent.width - 20
                horizontalAlignment: Text.AlignHCenter
                strong: true
                font.pixelSize: notice.isTight ? 13 : 18
                lineHeight: 0.85
                color: bar.tint
                style: Text.Outline
                styleColor: Qt.alpha(view.vm.OutlineColor, 0.6)
                onPaper: false
                markup: view.vm.Text
            }
            NumberAnimation { id: pop; target: bar; property: "scale"; from: 0.8; to: 1; duration: Theme.calm; easing.type: Easing.OutBack }
        }
    }
    Connections {
        target: view.vm
        function onTriggerOnTextChangedTrigger() { pop.restart(); }
    }
}
