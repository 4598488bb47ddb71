import QtQuick

View {
    id: view

    Sheet {
        title: Texts.of("ImperialBuildingTypeEnum." + view.vm.ImperialBuildingType)
        subtitle: Texts.of("ImperialBuildingTypeEnum." + view.vm.ImperialBuildingType + ".Description")
        icon: "castle-ruins"
        tint: Theme.build
        onClosed: view.vm.OnCloseButtonPressed()

        Flickable {
            id: page

            anchors.fill: parent
            clip: true
            contentHeight: column.height + Theme.margin
            boundsBehavior: Flickable.DragAndOvershootBounds

            ScrollFade { of: page }
            Column {
                id: column

                width: parent.width
                spacing: Theme.gap

                // What it is now, and what it will be.
                Item {
                    width: parent.width
                    height: 176

                    Rectangle {
                        anchors.fill: parent
                        radius: 16
                        border.color: Theme.ink
                        border.width: 2
                        gradient: Gradient {
                            GradientStop { position: 0; color: Theme.sky }
                            GradientStop { position: 1; color: "#c9e8b4" }
                        }
                    }
                    SpriteImage {
                        x: 8
                        y: 8
                        width: Math.min(176, (parent.width - 60) / 2)
                        height: 134
                        by: "SpriteAddressToSprite"
                        value: "ImperialCity." + view.vm.BuildingName + "Ruin"
                    }
                    Icon {
                        anchors.horizontalCenter: parent.horizontalCenter
                        y: 50
                        width: 44
                        height: 44
                        rotation: -90
                        name: "plain-arrow"
                    }
                    SpriteImage {
                        anchors.right: parent.right
                        anchors.rightMargin: 8
                        y: 8
                        width: Math.min(176, (parent.width - 60) / 2)
                        height: 134
                        by: "SpriteAddressToSprite"
                        value: "ImperialCity." + view.vm.BuildingName
                    }
                    ProgressLine {
                        x: 14
                        anchors.bottom: parent.bottom
                        anchors.bottomMargin: 12
                        width: parent.width - 28
                        value: view.vm.Progress
                        fill: Theme.build
                        text: Adapters.FloatToPercentageRoundedDownString(view.vm.Progress)
                    }
                }
                Item {
                    visible: needs.count === 0
                    width: parent.width
                    height: notice.height

                    LoadNotice {
                        id: notice

                        isLoading: view.vm.IsLoading
                        hasFailed: view.vm.HasFailed
                        loadingText: "Counting the stones…"
                        onRetried: view.vm.OnRetryButtonPressed()
                    }
                }
                Title { visible: needs.count > 0; text: "It needs" }
                Repeater {
                    id: needs

                    model: view.vm.ItemDonationEntries
                    delegate: ListRow {
                        id: need

                        required property var row
                        readonly property bool isFull: row.CurrentDonationAmount >= row.MaxDonationAmount

                        width: column.width
                        by: "ItemToResourceSprite"
                        value: row.ItemType
                        title: Texts.of("ItemTypeEnum." + row.ItemType)
                        subtitle: Adapters.IntToNumberString(row.CurrentDonationAmount) + " of " + Adapters.IntToNumberString(row.MaxDonationAmount)
                        details: ProgressBar {
                            width: column.width - 194
                            value: need.row.MaxDonationAmount > 0 ? need.row.CurrentDonationAmount / need.row.MaxDonationAmount : 1
                        }
                        onClicked: row.OnDonationButtonPressed()

                        Medal { visible: need.isFull; width: 40; height: 40; icon: "check-mark"; tint: Theme.go }
                        SlabButton {
                            visible: !need.isFull
                            width: 92
                            height: 50
                            wide: true
                            text: "Give"
                            onClicked: need.row.OnDonationButtonPressed()
                        }
                    }
                }
                Title { visible: donators.count > 0; text: "Given by" }
                Repeater {
                    id: donators

                    model: view.vm.BuildingDonatorDetails
                    delegate: Item {
                        required property var row

                        width: column.width
                        height: 36

                        GameText {
                            anchors.verticalCenter: parent.verticalCenter
                            width: parent.width - 130
                            elide: Text.ElideRight
                            maximumLineCount: 1
                            strong: true
                            text: parent.row.UserName
                        }
                        Row {
                            anchors.right: parent.right
                            anchors.verticalCenter: parent.verticalCenter
                            spacing: 6

                            Title { anchors.verticalCenter: parent.verticalCenter; font.pixelSize: Theme.normal; text: Adapters.IntToCondensedNumberString(parent.parent.row.TotalContribution) }
                            SpriteImage { width: 30; height: 30; by: "ItemToResourceSprite"; value: parent.parent.row.ContributedItemType }
                        }
                    }
                }
            }
        }
    }
    DonatePopup { vm: view.vm.DonateViewModel }
}
