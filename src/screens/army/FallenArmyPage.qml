import QtQuick

// The troops that fell in the last battle, and the button that recruits them once more.
Column {
    id: root

    required property var vm

    spacing: Theme.gap

    GameText {
        width: parent.width
        horizontalAlignment: Text.AlignHCenter
        topPadding: root.vm.HasFallenArmy ? 0 : 40
        text: root.vm.IsAskingForFallenArmy ? "…"
            : root.vm.HasFallenArmy ? "They fell in your last battle. Once, they return for less."
            : Texts.of(root.vm.IsFallenArmyKnown ? "Barracks.Formation.NoFallenTroops" : "CouldNotLoad")
    }
    CardGrid {
        id: fallen

        Repeater {
            model: root.vm.FallenTroops
            delegate: TroopCard {
                required property var modelData

                width: fallen.side
                height: 110
                by: "TroopTypeEnumToPortraitSprite"
                value: modelData.type
                title: Texts.of("TroopType." + modelData.type)
                count: modelData.count
                hasInfo: false
            }
        }
    }
    SlabButton {
        visible: root.vm.HasFallenArmy
        width: parent.width
        wide: true
        tint: Theme.battle
        icon: "clockwise-rotation"
        text: root.vm.FallenArmyRecruitable ? "Recruit them again" : "They are back"
        usable: root.vm.FallenArmyRecruitable
        onClicked: root.vm.OnRecruitLastArmyPressed()
        onRefused: root.vm.OnRecruitLastArmyPressed()
    }
}
