import QtQuick

View {
    id: view

    enter: SequentialAnimation {
        NumberAnimation { target: slide; property: "y"; from: -200; to: 0; duration: Theme.slow; easing.type: Easing.OutBack }
        NumberAnimation { target: stars; property: "scale"; from: 1.35; to: 1; duration: Theme.calm; easing.type: Easing.OutBack }
    }
    exit: NumberAnimation { target: slide; property: "y"; to: -200; duration: Theme.calm; easing.type: Easing.InCubic }

    Panel {
        width: Math.min(parent.width - 2 * Theme.margin, 440)
        height: column.height + 2 * padding
        padding: 12
        anchors.horizontalCenter: parent.horizontalCenter
        y: 70
        transform: Translate { id: slide }

        Column {
            id: column

            width: parent.width
            spacing: 6

            Row {
                id: stars

                anchors.horizontalCenter: parent.horizontalCenter
                spacing: 4

                Repeater {
                    model: [view.vm.IsFirstStarLit, view.vm.IsSecondStarLit, view.vm.IsThirdStarLit]
                    Medal {
                        required property bool modelData

                        width: 40
                        height: 40
                        border.width: 0
                        icon: "round-star"
                        tint: modelData ? Theme.gold : Theme.paperShade
                    }
                }
            }
            Title {
                width: parent.width
                horizontalAlignment: Text.AlignHCenter
                wrapMode: Text.WordWrap
                text: view.vm.Text
            }
            SlabButton {
                visible: view.vm.HasCollection
                anchors.horizontalCenter: parent.horizontalCenter
                text: "Collect"
                tint: Theme.build
                onClicked: view.vm.OnCollectButtonPressed()
            }
        }
    }
}
