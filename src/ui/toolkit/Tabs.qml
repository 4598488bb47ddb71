import QtQuick

// Parts of one screen. Each tab is {text, icon?, badge?, alert?, locked?}; a locked one cannot be chosen.
Row {
    id: root

    property var tabs: []
    property int current: 0
    property color tint: Theme.magic

    signal chosen(int index)
    signal refused(int index)

    z: 1 // what points at one is not covered by what stands below
    width: 400
    spacing: 6

    Repeater {
        model: root.tabs

        Rectangle {
            required property var modelData
            required property int index
            readonly property bool active: index === root.current
            readonly property string title: modelData.text || ""

            width: (root.width - root.spacing * (root.tabs.length - 1)) / root.tabs.length
            height: 46
            z: alert.hasArrow ? 1 : 0 // the arrow lies on a neighbour
            radius: 14
            color: active ? root.tint : Theme.paperShade
            border.width: active ? 3 : 0
            border.color: Theme.ink

            Row {
                anchors.centerIn: parent
                spacing: 4

                Icon {
                    opacity: active ? 1 : 0.8
                    visible: name !== "" && label.implicitWidth * 0.92 < parent.parent.width - 36 // never at the label's cost
                    anchors.verticalCenter: parent.verticalCenter
                    width: 24
                    height: 24
                    name: modelData.locked ? "padlock" : modelData.icon || ""
                }
                CalmTitle {
                    id: label

                    anchors.verticalCenter: parent.verticalCenter
                    width: Math.min(implicitWidth, parent.parent.width - (parent.children[0].visible ? 36 : 12))
                    fontSizeMode: Text.HorizontalFit
                    minimumPixelSize: 10
                    font.pixelSize: Theme.normal
                    outlined: active
                    opacity: active ? 1 : 0.7
                    label: title
                }
            }
            Badge {
                anchors.right: parent.right // a page that scrolls cuts off what stands out
                y: -8
                count: modelData.badge || 0
            }
            AlertIconView {
                id: alert

                vm: modelData.alert || null
                from: index === 0 ? "right" : "left" // above stands the title or the cross, below the page
                x: parent.width - width
                y: -8
            }
            Touch {
                anchors.fill: parent
                onTapped: modelData.locked ? root.refused(index) : root.chosen(index)
            }
        }
    }
}
