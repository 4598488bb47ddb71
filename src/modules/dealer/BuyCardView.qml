import QtQuick
import Game.Engine

View {
    id: view

    readonly property int count: view.vm.Cards.count
    readonly property bool hasFive: count > 1

    onCountChanged: if (count > 0 && isShown) Sounds.play("SoundsEffects.CardShuffleSound")

    AndroidBackButtonHandler {
        visible: view.isShown
        removeOnInvoke: false
        onBackButtonFire: view.vm.OnMappingButtonClicked()
    }
    MouseArea {
        anchors.fill: parent
        enabled: view.count > 0
        onClicked: view.vm.OnCardsTapped()
    }
    // The world steps back behind the cards.
    Rectangle {
        anchors.fill: parent
        color: "#1c1236"
        opacity: view.count > 0 ? 0.62 : 0
        Behavior on opacity { NumberAnimation { duration: Theme.slow } }
    }
    SafeZone {
        id: area

        CardPlace { id: single }
        // Five lie as three above two.
        Item {
            id: table

            readonly property real room: parent.height - 76 - menu.height - 3 * Theme.margin
            readonly property real cardWidth: Math.min(170, (parent.width - 2 * Theme.margin - 2 * 14) / 3, (room - 18) / 2.8)

            anchors.horizontalCenter: parent.horizontalCenter
            y: 76 + (room - height) / 2
            width: 3 * cardWidth + 2 * 14
            height: 2.8 * cardWidth + 18
        }
        Repeater {
            model: view.vm.Cards

            DealtCard {
                required property int index
                readonly property int line: index < 3 ? 0 : 1
                readonly property real column: line === 0 ? index : index - 2.5

                x: view.hasFive ? table.x + column * (table.cardWidth + 14) : single.x
                y: view.hasFive ? table.y + line * (1.4 * table.cardWidth + 18) : single.y
                width: view.hasFive ? table.cardWidth : single.width
                height: 1.4 * width
                from: Qt.point(area.width / 2 - x, area.height * 0.5 - y)
            }
        }
        GameText {
            anchors.horizontalCenter: parent.horizontalCenter
            anchors.bottom: parent.bottom
            anchors.bottomMargin: 60
            visible: view.vm.IsWaitingIndicatorActive
            color: "white"
            font.pixelSize: 19
            text: "She is still shuffling…"
        }
        Chip {
            anchors.horizontalCenter: parent.horizontalCenter
            y: 66
            width: Math.min(parent.width - 2 * Theme.margin, 330)
            visible: text && menu.visible && !view.vm.ShouldShowTutorialButton && view.count === 0
            icon: view.vm.IsSummonedCardDealer ? "hourglass" : view.vm.CountdownText ? "card-random" : "present"
            tint: view.vm.IsSummonedCardDealer ? Theme.battle : Theme.go
            text: view.vm.CountdownText ? view.vm.NextDrawTimerText + view.vm.CountdownText
                                        : view.vm.IsSummonedCardDealer || view.vm.CardPrice > 0 ? "" : Texts.of("CardDealer.FreeCard", [], "A card is on the house!")
        }
        Row {
            id: menu

            readonly property bool rests: view.vm.IsDrawing && view.vm.IsMenuShown
            readonly property real slab: (Math.min(520, parent.width - 2 * Theme.margin) - world.width - 2 * spacing) / 2

            anchors.horizontalCenter: parent.horizontalCenter
            anchors.bottom: parent.bottom
            anchors.bottomMargin: view.vm.IsMenuShown ? Theme.margin : -height - 40
            visible: anchors.bottomMargin > -height
            spacing: Theme.gap
            Behavior on anchors.bottomMargin { NumberAnimation { duration: Theme.slow; easing.type: Easing.OutCubic } }

            SlabButton {
                id: world

                width: 84
                height: 96
                icon: "treasure-map"
                tint: Theme.map
                text: "World"
                onClicked: view.vm.OnMappingButtonClicked()

                AlertIconView {
                    vm: view.vm.WorldButtonAlertIcon
                    anchors.horizontalCenter: parent.right
                    anchors.horizontalCenterOffset: -6
                    y: -8
                }
            }
            SlabButton {
                id: one

                readonly property bool isFree: view.vm.CardPrice === 0

                width: menu.slab
                height: 96
                wide: true
                pays: false // it lies where it was before the last card, which a tap has put away
                tint: isFree ? Theme.go : Theme.magic
                usable: !menu.rests && (isFree || view.vm.CanAffordCardCost)
                text: "Draw a card"
                price: PriceTag {
                    icon: one.isFree ? "present" : "two-coins"
                    tint: one.isFree ? Theme.go : Theme.gold
                    text: one.isFree ? "Free" : Adapters.IntToNumberString(view.vm.CardPrice)
                    affordable: one.isFree || view.vm.CanAffordCardCost
                }
                onClicked: view.vm.OnDrawCardButtonClicked()
                onRefused: view.vm.OnDrawCardButtonClicked()

                PointingArrow { visible: view.vm.ShouldShowTutorialButton }
            }
            SlabButton {
                width: menu.slab
                height: 96
                wide: true
                pays: false
                tint: Theme.magic
                usable: !menu.rests && !view.vm.MultiDrawButtonGrayed && view.vm.CanAffordCardPackCost
                text: "Draw five"
                price: PriceTag {
                    icon: view.vm.MultiDrawButtonGrayed ? "padlock" : "two-coins"
                    tint: view.vm.MultiDrawButtonGrayed ? Theme.idle : Theme.gold
                    text: view.vm.CardPackPrice > 0 ? Adapters.IntToNumberString(view.vm.CardPackPrice) : "Later"
                    affordable: view.vm.MultiDrawButtonGrayed || view.vm.CanAffordCardPackCost
                }
                onClicked: view.vm.OnDrawMultiCardButtonPressed()
                onRefused: view.vm.OnDrawMultiCardButtonPressed()
            }
        }
    }
}
