import QtQuick

View {
    id: view

    SafeArea {
        // Below the last chip: bars, of which one is left. Where a page begins as high, it sits on the corner that the
        // page's cross leaves free, as it does under the shop's awning.
        Rectangle {
            readonly property Item page: PageEdge.highest
            readonly property real edge: page ? PageEdge.top - parent.y - (page.rises || 0) : parent.height
            readonly property bool beside: edge < 62 + height + 30
            readonly property real lowest: PageEdge.below(parent.width - width - Theme.margin, parent.width)
            readonly property bool atLeft: lowest > 0 && PageEdge.below(0, width) === 0

            visible: view.vm.IsActive && !PageEdge.isNoticed
            x: beside && page ? Math.max(2, page.x - 10) : atLeft ? 8 : parent.width - width - Theme.margin
            y: beside ? Math.max(2, edge - height / 2) : atLeft ? 66 : Math.max(62, lowest - parent.y)
            width: 32
            height: 32
            radius: 16
            color: Theme.build
            border.color: Theme.paper
            border.width: 2

            Repeater {
                model: 3
                Rectangle {
                    required property int index

                    x: 8 + 6 * index
                    y: 23 - height
                    width: 4
                    height: 5 + 4 * index
                    radius: 1
                    opacity: index === 0 ? 1 : 0.45
                }
            }
        }
    }
}
