import QtQuick

View {
    id: view

    enter: SequentialAnimation {
        NumberAnimation { target: slide; property: "y"; from: -200; to: 0; duration: Theme.slow; easing.type: Easing.OutBack }
        NumberAnimation { target: stars; property: "scale"; from: 1.35; to: 1; duration: Theme.calm; easing.type: Easing.OutBack }
    }
    exit: NumberAnimation { target: slide; property: "y"; to: -200; duration: Theme.calm; easing.type: Easing.InCubic }

    Notice {
        id: notice

        least: isTight ? 220 : Math.min(width - 2 * Theme.margin, 440)

        Panel {
            width: Math.min(notice.room, 440)
            height: notice.isTight ? Theme.touch : Math.max(goal.height, collect.height) + 20
            padding: notice.isTight ? 0 : 10
            transform: Translate { id: slide }

            Grid {
                id: goal

                columns: notice.isTight ? 2 : 1
                x: notice.isTight ? Theme.gap : 0
                width: parent.width - x - (collect.visible ? collect.width + Theme.gap : 0)
                anchors.verticalCenter: parent.verticalCenter
                spacing: notice.isTight ? Theme.gap : 4
                horizontalItemAlignment: Grid.AlignHCenter
                verticalItemAlignment: Grid.AlignVCenter

                Row {
                    id: stars

                    visible: !notice.isTight || !collect.visible
                    spacing: 4

                    Repeater {
                        model: [view.vm.IsFirstStarLit, view.vm.IsSecondStarLit, view.vm.IsThirdStarLit]

                        Medal {
                            required property bool modelData

                            width: notice.isTight ? 22 : 30
                            height: width
                            border.width: 0
                            icon: "round-star"
                            tint: modelData ? Theme.gold : Theme.paperShade
                        }
                    }
                }
                Title {
                    width: parent.width - (notice.isTight && stars.visible ? stars.width + 2 * parent.spacing : 0)
                    horizontalAlignment: notice.isTight ? Text.AlignLeft : Text.AlignHCenter
                    wrapMode: Text.WordWrap
                    font.pixelSize: notice.isTight ? 13 : collect.visible ? Theme.normal : Theme.large
                    text: Theme.named(view.vm.Text)
                }
            }
            SlabButton {
                id: collect

                visible: view.vm.HasCollection
                anchors { right: parent.right; verticalCenter: parent.verticalCenter }
                height: !visible ? 0 : notice.isTight ? Theme.touch : implicitHeight
                text: "Collect"
                tint: Theme.build
                onClicked: view.vm.OnCollectButtonPressed()
            }
        }
    }
}
