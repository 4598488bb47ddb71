import QtQuick
import Game.Engine

View {
    id: view

    AndroidBackButtonHandler {
        visible: view.isShown
        removeOnInvoke: false
        onBackButtonFire: view.vm.OnAnimationEnd()
    }
    onVisibleChanged: if (visible && isShown) Sounds.play("SoundsEffects.CardAcquiredSound")

    Rectangle {
        anchors.fill: parent
        color: "#1c1236"
        opacity: 0.62
    }
    Touch {
        anchors.fill: parent
        sound: ""
        onTapped: view.vm.OnAnimationEnd()
    }
    SafeZone {
        CardPlace {
            id: place

            Rays {
                anchors.centerIn: parent
                visible: view.vm.Rarity > 1 || view.vm.IsCardNew
                width: parent.width * 2
                height: width
                tint: card.tint
            }
            TurningCard {
                id: card

                anchors.fill: parent
                turn: 180
                troop: view.vm.CardType
                rarity: view.vm.Rarity
                title: view.vm.CardTypeText
            }
        }
        Title {
            anchors.horizontalCenter: parent.horizontalCenter
            anchors.bottom: place.top
            anchors.bottomMargin: 0.12 * place.height
            outlined: true
            font.pixelSize: Theme.huge
            color: view.vm.IsCardNew ? Theme.gold : view.vm.Rarity > 1 ? Qt.lighter(card.tint, 1.25) : "white"
            text: view.vm.IsCardNew ? Texts.of("New_Unit_Unlocked", [], "New Unit Unlocked!")
                                    : Texts.of("ItemRarityTypeEnum." + view.vm.Rarity)

            KeepClear { anchors.fill: parent }
        }
        Panel {
            anchors.horizontalCenter: parent.horizontalCenter
            anchors.top: place.bottom
            anchors.topMargin: 0.12 * place.height
            width: Math.min(330, parent.width - 2 * Theme.margin)
            height: column.height + 2 * padding

            Column {
                id: column

                width: parent.width
                spacing: Theme.gap

                CardBar {
                    width: parent.width
                    height: 34
                    ratio: view.vm.CurrentOutOfMaxPercent
                    isReady: view.vm.ShouldShowCardUpgradeOverlay
                    text: view.vm.CurrentOutOfMaxCount
                    // It fills while the player looks, from where it stood without this card.
                    Behavior on ratio { enabled: view.isShown; NumberAnimation { duration: 800; easing.type: Easing.OutCubic } }
                }
                GameText {
                    width: parent.width
                    horizontalAlignment: Text.AlignHCenter
                    text: view.vm.ShouldShowCardUpgradeOverlay ? Texts.of("CardDealer.Upgradable")
                        : view.vm.NextLevelCount > 0 ? Texts.of("CardDealer.ToNextLevel") : Texts.of("CardDealer.HighestLevel")
                }
            }
        }
    }
    Confetti { visible: view.isShown && view.vm.Rarity > 2 }
}
