import QtQuick

// The troops in training, the next one first.
ListView {
    id: root

    required property var vm
    readonly property var first: vm.CurrentlyRecruiting

    implicitWidth: 400
    implicitHeight: 88
    orientation: ListView.Horizontal
    clip: true
    model: vm.NowRecruitingListEntries
    header: Item {
        width: root.first ? 72 : root.width
        height: root.first ? 84 : root.height

        Loader {
            active: root.first !== null
            sourceComponent: NowRecruitingListEntryView {
                vm: root.first
                isFirst: true
            }
        }
        GameText {
            visible: root.first === null
            anchors.centerIn: parent
            width: parent.width - 16
            horizontalAlignment: Text.AlignHCenter
            opacity: 0.7
            text: root.vm.IsKnown ? "Nobody is in training." : Texts.of("Loading")
        }
    }
    delegate: NowRecruitingListEntryView {}
}
