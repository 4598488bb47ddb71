import QtQuick
import Game.Engine

View {
    id: view

    component Arrow: Item {
        id: arrow

        readonly property string icon: "play-button"
        property bool isUsable

        signal clicked

        width: 64
        height: 64
        opacity: isUsable ? 1 : 0.35

        Medal {
            anchors.centerIn: parent
            width: 54
            height: 54
            icon: "play-button"
            tint: Theme.map
        }
        Touch {
            anchors.fill: parent
            onTapped: arrow.clicked()
        }
    }

    AndroidBackButtonHandler {
        visible: view.isShown && !view.vm.IsGuided
        removeOnInvoke: false
        onBackButtonFire: view.vm.OnExitButtonPressed()
    }
    Cover {}
    SafeZone {
        id: safe

        Title {
            anchors.horizontalCenter: parent.horizontalCenter
            y: 22
            outlined: true
            font.pixelSize: 32
            text: "Who are you?"
        }
        Chip {
            visible: view.vm.ShouldShowAvatarTokens
            x: Theme.margin
            y: 70
            width: 104
            icon: "domino-mask"
            tint: "#3fa39b"
            text: view.vm.AvatarTokensCount
        }
        CloseButton {
            visible: !view.vm.IsGuided
            anchors.right: parent.right
            anchors.rightMargin: 10
            y: 14
            onClicked: view.vm.OnExitButtonPressed()
        }
    }
    Panel {
        id: panel

        readonly property bool isReady: view.vm.PortraitList.count > 0 // the avatars may still be on their way
        readonly property real place: parent.height - height + Theme.radius

        width: Math.min(parent.width, 640)
        height: 250 + Theme.radius + view.height - safe.y - safe.height
        anchors.horizontalCenter: parent.horizontalCenter
        y: isReady ? place : parent.height
        Behavior on y { NumberAnimation { duration: Theme.calm; easing.type: Easing.OutCubic } }

        Flickable {
            id: strip

            readonly property real _wanted: view.vm.ScrollPosition * Math.max(0, contentWidth - width)

            x: -panel.padding + 3
            width: panel.width - 6
            height: 126
            clip: true
            contentWidth: row.width + 2 * Theme.margin
            flickableDirection: Flickable.HorizontalFlick
            on_WantedChanged: {
                scroll.to = _wanted;
                scroll.restart();
            }

            NumberAnimation { id: scroll; target: strip; property: "contentX"; duration: Theme.slow; easing.type: Easing.OutQuad }
            Row {
                id: row

                x: Theme.margin
                y: 4
                spacing: Theme.gap

                Repeater {
                    model: view.vm.PortraitList
                    delegate: Loader { // they come while the panel rises, some in each frame
                        id: portrait

                        required property var vm

                        width: 92
                        height: 118
                        asynchronous: true
                        sourceComponent: PortraitEntryView { vm: portrait.vm; tokens: view.vm.AvatarTokensCount }
                    }
                }
            }
        }
        SlabButton {
            id: button

            readonly property var chosen: view.vm.PortraitList.count > 0 ? view.vm.PortraitList.at(view.vm.Index) : null
            readonly property bool isDear: chosen !== null && chosen.Price > view.vm.AvatarTokensCount

            anchors.horizontalCenter: parent.horizontalCenter
            y: 171 - height / 2
            width: Math.min(300, parent.width)
            height: isPriced ? 80 : 62
            wide: true
            icon: view.vm.IsOwned ? "check-mark" : ""
            tint: view.vm.IsOwned ? Theme.go : Theme.build
            usable: !isDear
            text: view.vm.IsOwned ? view.vm.ButtonText : Texts.of("Avatars.Unlock", [""], "UNLOCK").trim()
            price: PriceTag {
                by: "ItemToResourceSprite"
                value: "AvatarToken"
                text: view.vm.IsOwned || !button.chosen ? "" : button.chosen.Price
                affordable: !button.isDear
            }
            onClicked: view.vm.Continue()
            onRefused: view.vm.Continue()
        }
    }
    Arrow {
        x: Theme.margin
        y: panel.place * 0.5
        rotation: 180
        isUsable: view.vm.Index > 0
        onClicked: view.vm.OnLeftArrowPressed()
    }
    Arrow {
        x: parent.width - width - Theme.margin
        y: panel.place * 0.5
        isUsable: view.vm.Index < view.vm.PortraitList.count - 1
        onClicked: view.vm.OnRightArrowPressed()
    }
}
