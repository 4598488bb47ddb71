import QtQuick

View {
    id: view

    SafeArea {
        // Below the last chip, where no page has anything to say: bars, of which one is left.
        Rectangle {
            // A high popup has its cross there.
            readonly property Item page: PageEdge.highest
            readonly property bool isCross: page !== null && page.rises !== undefined && page.y < 120

            visible: view.vm.IsActive
            x: isCross ? Theme.margin : parent.width - width - Theme.margin
            y: 62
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
