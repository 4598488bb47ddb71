import QtQuick

View {
    id: view

    readonly property var rarities: [{}, { icon: "card-random", tint: Theme.stone, name: "Common cards" },
        { icon: "card-random", tint: Theme.map, name: "Rare cards" },
        { icon: "card-random", tint: Theme.magic, name: "Epic cards" },
        { icon: "card-random", tint: Theme.gold, name: "Legendary cards" }]

    // From how many to how many, such as "x1-x3".
    function written(range) {
        return Theme.times(range.replace(/^(.+)-\1$/, "$1")).replace("-", " – ")
            .replace(/\d{4,}/g, amount => Adapters.IntToNumberString(Number(amount)));
    }

    Popup {
        visible: view.vm.IsActive
        clear: view.height < 600 ? 50 : 0
        title: Texts.of("Shop.Odds.Title", [], "What may be inside")
        onClosed: view.vm.OnCloseButtonClicked()

        GameText {
            width: parent.width
            horizontalAlignment: Text.AlignHCenter
            text: Texts.of("Shop.Odds.Level", [Texts.of("ItemTypeEnum." + view.vm.ChestType), view.vm.GreatHallLevel],
                           "{0}, at great hall level {1}")
        }
        Repeater {
            model: view.vm.ChanceEntries

            Rectangle {
                id: line

                required property var row
                readonly property var kind: view.rarities[row.Rarity]

                width: parent.width
                height: view.height < 700 ? 46 : 52
                radius: 14
                color: "white"
                border.color: Theme.paperShade
                border.width: 2

                SpriteImage {
                    visible: line.row.Rarity === 0
                    x: 8
                    anchors.verticalCenter: parent.verticalCenter
                    width: 38
                    height: 38
                    by: "ItemToResourceSprite"
                    value: line.row.ItemType
                }
                Medal {
                    visible: line.row.Rarity > 0
                    x: 8
                    anchors.verticalCenter: parent.verticalCenter
                    width: 38
                    height: 38
                    icon: line.kind.icon || ""
                    tint: line.kind.tint || Theme.idle
                }
                Column {
                    x: 56
                    anchors.verticalCenter: parent.verticalCenter
                    spacing: -5

                    Title {
                        font.pixelSize: 18
                        text: line.row.Rarity ? Texts.of("Shop.Odds.Cards." + line.row.Rarity, [], line.kind.name)
                            : Texts.of("ItemTypeEnum." + line.row.ItemType)
                    }
                    GameText { font.pixelSize: 14; opacity: 0.8; text: view.written(line.row.RangeText) }
                }
                Title {
                    anchors.right: parent.right
                    anchors.rightMargin: 14
                    anchors.verticalCenter: parent.verticalCenter
                    font.pixelSize: 22
                    color: Theme.magic
                    text: Number((100 * line.row.RollChance).toPrecision(3)) + "%"
                }
            }
        }
    }
}
