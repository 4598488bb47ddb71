import QtQuick

// The army that would attack now, and the way to a larger one.
Rectangle {
    id: root

    required property var vm
    readonly property alias button: recruit

    component Fighter: Item {
        property alias by: picture.by
        property alias value: picture.value
        property alias count: tag.count

        width: 54
        height: 58

        SpriteImage {
            id: picture

            width: 50
            height: 50
        }
        CountTag {
            id: tag

            anchors.right: parent.right
            anchors.bottom: parent.bottom
        }
    }

    implicitWidth: 400
    implicitHeight: 108
    radius: 14
    color: "white"
    border.color: Theme.paperShade
    border.width: 2

    Title {
        x: 12
        y: 8
        font.pixelSize: Theme.normal
        text: "Your army " + root.vm.ArmySizeText
    }
    Flickable {
        id: ready

        x: 12
        y: 36
        width: recruit.x - x - 8
        height: 64
        clip: true
        contentWidth: fighters.width

        Row {
            id: fighters

            spacing: 6

            GameText { // beside spells, which nobody can cast then
                visible: root.vm.AvailableTroops.count === 0
                width: Math.max(130, ready.width - root.vm.AvailableSpells.count * (54 + fighters.spacing))
                text: root.vm.IsKnown ? "Nobody is ready to fight yet." : Texts.of("Loading")
            }
            Repeater {
                model: root.vm.AvailableTroops
                delegate: Fighter {
                    required property var row

                    by: "TroopTypeEnumToPortraitSprite"
                    value: row.TroopType
                    count: row.Count
                }
            }
            Repeater {
                model: root.vm.AvailableSpells
                delegate: Fighter {
                    required property var row

                    by: "ItemToResourceSprite"
                    value: row.SpellType
                    count: row.Count
                }
            }
        }
    }
    SlabButton {
        id: recruit

        anchors.right: parent.right
        anchors.rightMargin: 10
        anchors.verticalCenter: parent.verticalCenter
        icon: "barracks"
        tint: Theme.battle
        text: "Recruit"
        onClicked: root.vm.OnRecruitButtonClicked()
    }
}
