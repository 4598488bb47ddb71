import QtQuick

// Three places at the top, and below them what may fill them.
View {
    id: view

    readonly property bool isReady: view.vm.NextBundleItemIndex > 3
    readonly property bool isLow: height < 720 // all six choices are in sight there, too

    Sheet {
        title: Texts.of("Shop.Bundle.Title", [], "Your Own Bundle")
        subtitle: Texts.of("Shop.Bundle.Text", [], "Pick any three things, for one price.")
        icon: "present"
        tint: Theme.go
        onClosed: view.vm.OnExitButtonPressed()
        header: Medal {
            anchors.verticalCenter: parent.verticalCenter
            width: 32
            height: 32
            border.width: 2
            icon: "info"
            tint: Theme.map

            Touch {
                anchors.fill: parent
                anchors.margins: (parent.width - Theme.touch) / 2
                onTapped: view.vm.OnInfoButtonPressed()
            }
        }
        footer: SlabButton {
            width: parent.width
            height: 62
            wide: true
            tint: view.isReady ? Theme.go : Theme.idle
            text: view.vm.Price || "..."
            onClicked: view.vm.OnConfirmButtonPressed()
        }

        Rectangle {
            id: shelf

            width: parent.width
            height: chosen.height + 50
            radius: 16
            color: Theme.pale(Theme.go)
            border.color: Theme.ink
            border.width: 3

            Row {
                id: chosen

                x: 10
                y: 10
                spacing: 10

                Repeater {
                    model: view.vm.SelectedItems

                    BundleCard {
                        required property int index

                        width: (shelf.width - 40) / 3
                        height: view.isLow ? 88 : implicitHeight
                        place: index + 1
                        isNext: index + 1 === view.vm.NextBundleItemIndex
                        removable: true
                    }
                }
            }
            CalmTitle {
                y: shelf.height - 33
                width: parent.width
                horizontalAlignment: Text.AlignHCenter
                font.pixelSize: 18
                fontSizeMode: Text.HorizontalFit
                minimumPixelSize: 11
                label: view.isReady ? Texts.of("BuildABundle.BundleReady", [], "Your bundle is now ready for purchase!")
                    : Texts.of("BuildABundle.PleaseSelect", [view.vm.NextBundleItemIndex], "PLEASE SELECT BUNDLE ITEM {0}")
            }
        }
        GridView {
            id: choices

            anchors.fill: parent
            anchors.topMargin: shelf.height + 12
            anchors.rightMargin: -8
            clip: true
            cellWidth: Math.floor(width / 3)
            cellHeight: view.isLow ? 116 : 152
            model: view.vm.BundleItemCards
            delegate: BundleCard { width: choices.cellWidth - 8; height: choices.cellHeight - 8 }

            ScrollFade { of: choices }
        }
    }
    Popup {
        visible: view.vm.IsConfirming
        title: Texts.of("Shop.Bundle.Title", [], "Your Own Bundle")
        onClosed: view.vm.OnBackToChoicesPressed()

        Row {
            id: last

            width: parent.width
            spacing: 8

            Repeater {
                model: view.vm.SelectedItems
                delegate: BundleCard { width: (last.width - 16) / 3; enabled: false }
            }
        }
        SlabButton {
            width: parent.width
            height: 62
            wide: true
            pays: true
            text: view.vm.Price
            usable: view.vm.Price !== ""
            onClicked: view.vm.OnPurchaseButtonPressed()
        }
    }
    InAppPurchaseValidatingSubView {
        anchors.fill: parent
        vm: view.vm.ValidatingSubViewModel
    }
}
