import QtQuick

// The tokens of an outpost, and the chests that they reach: the more, the better.
Item {
    id: root

    required property var vm // an OutpostFillViewModel

    implicitWidth: 400
    implicitHeight: 74

    ProgressBar {
        y: 16
        width: parent.width - 20
        height: 16
        fill: Theme.gold
        value: root.vm.Fill
        Behavior on value { NumberAnimation { duration: 150 } }
    }
    Repeater {
        model: [root.vm.TierOneTokenRequirement, root.vm.TierTwoTokenRequirement, root.vm.TierThreeTokenRequirement, root.vm.TierFourTokenRequirement]

        Column {
            id: mark

            required property int modelData
            required property int index
            readonly property bool isReached: root.vm.CurrentTokenCount >= modelData

            visible: modelData > 0
            x: (root.width - 20) * (index + 1) / 4 - width / 2 - (index === 3 ? 4 : 0)
            spacing: -2

            Medal {
                width: 48
                height: 48
                icon: mark.isReached ? "open-treasure-chest" : "chest"
                tint: mark.isReached ? Theme.go : Theme.wood
            }
            Title {
                anchors.horizontalCenter: parent.horizontalCenter
                font.pixelSize: Theme.normal
                text: mark.modelData
            }
        }
    }
}
