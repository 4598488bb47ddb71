import QtQuick

View {
    id: view

    component Stat: InfoFact {
        required property var stat

        name: stat.StatName
        text: stat.StatValue
    }

    Sheet {
        title: view.vm.SpellName
        icon: "info"
        tint: Theme.magic
        onClosed: view.vm.OnCloseButtonPressed()

        Flickable {
            id: page

            anchors.fill: parent
            clip: true
            contentHeight: column.height

            ScrollFade { of: page }
            Column {
                id: column

                width: parent.width
                spacing: Theme.gap

                Item {
                    width: parent.width
                    height: Math.max(96, about.height)

                    SpriteImage {
                        id: picture

                        width: 96
                        height: 96
                        by: "ItemToResourceSprite"
                        value: view.vm.SpellItemType
                    }
                    GameText {
                        id: about

                        x: picture.width + Theme.gap
                        width: parent.width - x
                        anchors.verticalCenter: parent.verticalCenter
                        text: Texts.of("ItemTypeEnum." + view.vm.SpellItemType + ".description")
                    }
                }
                Flow {
                    width: parent.width
                    spacing: 8

                    Stat { stat: view.vm.StatOne; icon: "magic-swirl"; tint: Theme.magic }
                    Stat { stat: view.vm.StatTwo; icon: "hourglass"; tint: Theme.go }
                    Stat { stat: view.vm.Radius; icon: "bullseye"; tint: Theme.map }
                    Stat { stat: view.vm.HousingSpace; icon: "meeple-group"; tint: Theme.wood }
                    Stat { stat: view.vm.StatThree; icon: "clockwise-rotation"; tint: Theme.idle }
                    Stat { stat: view.vm.CooldownIncrease; icon: "extra-time"; tint: Theme.battle }
                }
            }
        }
    }
}
