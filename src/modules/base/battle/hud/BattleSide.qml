import QtQuick

// One side of a battle: who it is, and its gold, wood and stone.
Rectangle {
    id: root

    property string name
    property string caption // what the amounts are
    property string icon
    property color tint
    property var amounts: [0, 0, 0] // of gold, wood and stone; or none, where there is no loot
    readonly property bool isNarrow: width < 200

    implicitHeight: amounts.length ? 78 : 46
    radius: 12
    color: Theme.bar
    border.color: "#66ffffff"
    border.width: 1

    Medal {
        id: medal

        x: root.isNarrow ? 6 : 8
        y: root.isNarrow ? 9 : 6
        width: root.isNarrow ? 28 : 34
        height: width
        icon: root.icon
        tint: root.tint
    }
    NameTitle {
        id: title

        x: medal.x + medal.width + 6
        y: root.caption ? 3 : 12
        width: parent.width - x - 6
        height: 22 // one that had to shrink stands as high as its neighbour
        verticalAlignment: Text.AlignVCenter
        outlined: true
        font.pixelSize: 17
        text: root.name
    }
    GameText {
        x: title.x
        y: 23
        width: parent.width - x - 10
        color: "#f8d999"
        font.pixelSize: Theme.small
        wrapMode: Text.NoWrap
        elide: Text.ElideRight
        text: root.caption
    }
    Row {
        visible: root.amounts.length > 0
        x: root.isNarrow ? 6 : 10
        y: 47
        spacing: root.isNarrow ? 2 : 4

        Repeater {
            model: [["two-coins", Theme.gold], ["log", Theme.wood], ["stone-block", Theme.stone]]

            Item {
                required property var modelData
                required property int index

                width: (root.width - 2 * parent.x - 2 * parent.spacing) / 3
                height: 24

                Rectangle {
                    id: disc

                    anchors.verticalCenter: parent.verticalCenter
                    width: root.isNarrow ? 16 : 22
                    height: width
                    radius: width / 2
                    color: parent.modelData[1]
                    Icon { anchors.centerIn: parent; width: 0.7 * parent.width; height: width; name: parent.parent.modelData[0] }
                }
                GameText {
                    x: disc.width + (root.isNarrow ? 1 : 4)
                    width: parent.width - x
                    height: parent.height
                    verticalAlignment: Text.AlignVCenter
                    strong: true
                    color: "white"
                    font.pixelSize: root.isNarrow ? 12 : 14 // 12.4k is as large as its neighbours
                    wrapMode: Text.NoWrap
                    fontSizeMode: Text.HorizontalFit
                    minimumPixelSize: 9
                    text: Theme.amount(root.amounts[parent.index] ?? 0, root.isNarrow)
                }
            }
        }
    }
}
