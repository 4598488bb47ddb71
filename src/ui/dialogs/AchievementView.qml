import QtQuick

View {
    id: view

    enter: SequentialAnimation {
        NumberAnimation { target: slide; property: "y"; from: -200; to: 0; duration: Theme.slow; easing.type: Easing.OutBack }
        NumberAnimation { target: stars; property: "scale"; from: 1.35; to: 1; duration: Theme.calm; easing.type: Easing.OutBack }
    }
    exit: NumberAnimation { target: slide; property: "y"; to: -200; duration: Theme.calm; easing.type: Easing.InCubic }

    Panel {
        id: panel

        // Where it would cover a page it stands above that.
        readonly property Item page: PageEdge.highest
        readonly property bool above: page !== null && PageEdge.top < 78 + height

        width: Math.min(parent.width - 2 * Theme.margin, 440)
        height: column.height + 2 * padding
        padding: 10
        anchors.horizontalCenter: parent.horizontalCenter
        y: above ? Math.max(6, PageEdge.top - (page.rises || 0) - height - 8) : 70
        transform: Translate { id: slide }

        Column {
            id: column

            width: parent.width - (collect.visible ? collect.width + Theme.gap : 0)
            spacing: 4

            Row {
                id: stars

                anchors.horizontalCenter: parent.horizontalCenter
                spacing: 4

                Repeater {
                    model: [view.vm.IsFirstStarLit, view.vm.IsSecondStarLit, view.vm.IsThirdStarLit]
                    Medal {
                        required property bool modelData

                        width: 30
                        height: 30
                        border.width: 0
                        icon: "round-star"
                        tint: modelData ? Theme.gold : Theme.paperShade
                    }
                }
            }
            CalmTitle {
                width: parent.width
                horizontalAlignment: Text.AlignHCenter
                wrapMode: Text.WordWrap
                label: view.vm.Text
            }
        }
        SlabButton {
            id: collect

            visible: view.vm.HasCollection
            anchors.right: parent.right
            anchors.verticalCenter: parent.verticalCenter
            text: "Collect"
            tint: Theme.build
            onClicked: view.vm.OnCollectButtonPressed()
        }
    }
}
