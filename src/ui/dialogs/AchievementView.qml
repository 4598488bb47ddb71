import QtQuick

View {
    id: view

    enter: SequentialAnimation {
        NumberAnimation { target: slide; property: "y"; from: -200; to: 0; duration: Theme.slow; easing.type: Easing.OutBack }
        NumberAnimation { target: stars; property: "scale"; from: 1.35; to: 1; duration: Theme.calm; easing.type: Easing.OutBack }
    }
    exit: NumberAnimation { target: slide; property: "y"; to: -200; duration: Theme.calm; easing.type: Easing.InCubic }

    ClearOfNotices {
        id: place

        x: panel.x
        y: panel.y
        width: panel.width
        height: panel.height
        visible: view.isShown
    }
    Binding { target: PageEdge; property: "goalHeight"; value: view.isShown && panel.above ? panel.height : 0 }
    Panel {
        id: panel

        // Where it would cover a page it stands above that, in one line, or below who speaks.
        readonly property Item page: PageEdge.highest
        readonly property real wanted: Math.max(70, PageEdge.below(x, x + width, place))
        readonly property bool meets: page !== null && PageEdge.top - (page.pictureHeight || 0) < wanted + 78
        readonly property bool above: meets && !PageEdge.isSpoken

        width: Math.min(parent.width - 2 * Theme.margin, 440)
        height: Math.max(goal.height, collect.visible ? collect.height : 0) + 2 * padding
        padding: above ? 6 : 10
        anchors.horizontalCenter: parent.horizontalCenter
        y: above ? Math.max(4, PageEdge.top - (page.rises || 0) - height - 6 - PageEdge.textHeight)
         : meets ? page.y + page.height + 8 : wanted
        transform: Translate { id: slide }

        Behavior on y { NumberAnimation { duration: Theme.quick } }

        Grid {
            id: goal

            columns: panel.above ? 2 : 1
            width: parent.width - (collect.visible ? collect.width + Theme.gap : 0)
            anchors.verticalCenter: parent.verticalCenter
            spacing: panel.above ? Theme.gap : 4
            horizontalItemAlignment: Grid.AlignHCenter
            verticalItemAlignment: Grid.AlignVCenter

            Row {
                id: stars

                spacing: 4

                Repeater {
                    model: [view.vm.IsFirstStarLit, view.vm.IsSecondStarLit, view.vm.IsThirdStarLit]
                    Medal {
                        required property bool modelData

                        width: panel.above ? 22 : 30
                        height: width
                        border.width: 0
                        icon: "round-star"
                        tint: modelData ? Theme.gold : Theme.paperShade
                    }
                }
            }
            CalmTitle {
                width: parent.width - (panel.above ? stars.width + parent.spacing : 0)
                horizontalAlignment: panel.above ? Text.AlignLeft : Text.AlignHCenter
                wrapMode: panel.above ? Text.NoWrap : Text.WordWrap
                fontSizeMode: panel.above ? Text.HorizontalFit : Text.FixedSize
                minimumPixelSize: 12
                label: view.vm.Text
            }
        }
        SlabButton {
            id: collect

            visible: view.vm.HasCollection
            anchors.right: parent.right
            anchors.verticalCenter: parent.verticalCenter
            height: panel.above ? Theme.touch : implicitHeight
            text: "Collect"
            tint: Theme.build
            onClicked: view.vm.OnCollectButtonPressed()
        }
    }
}
