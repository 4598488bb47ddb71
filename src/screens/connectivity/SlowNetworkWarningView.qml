import QtQuick

View {
    id: view

    Notice {
        visible: view.vm.IsActive
        rank: 2
        middle: width

        Rectangle {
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
