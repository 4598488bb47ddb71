import QtQuick

View {
    id: view

    readonly property var wheel: vm.PrizeWheel
    readonly property bool isLoaded: vm.MaxBattleStarCount > 0

    Sheet {
        title: Texts.of("ImperialBuildingTypeEnum.103")
        subtitle: "A full ship pays for a spin of the prize wheel"
        by: "SpriteAddressToSprite"
        value: "ImperialCity.ImperialPort"
        tint: Theme.map
        onClosed: view.vm.OnCloseButtonPressed()
        explains: true
        onAsked: view.vm.OnBattleStarInfoButtonPressed()
        footer: SlabButton {
            visible: view.isLoaded
            width: parent.width
            height: 62
            wide: true
            tint: Theme.go
            usable: view.vm.HasClaimableReward
            text: view.vm.HasClaimableReward ? "Spin the wheel!" : "The ship is not full yet"
            onClicked: view.vm.OnClaimRewardButtonPressed()
        }

        LoadNotice {
            visible: !view.isLoaded
            loading: view.vm.Loading
            icon: "round-star"
            loadingText: "Counting the stars…"
        }
        Rectangle {
            id: cargo

            visible: view.isLoaded
            width: parent.width
            height: 112
            radius: 16
            color: Theme.pale(Theme.map)
            border.color: Theme.ink
            border.width: 3

            Medal {
                id: star

                x: 14
                anchors.verticalCenter: parent.verticalCenter
                width: 72
                height: 72
                border.width: 4
                icon: "round-star"
                tint: Theme.gold
            }
            Column {
                x: 100
                width: parent.width - x - 16
                anchors.verticalCenter: parent.verticalCenter
                spacing: 8

                Title {
                    width: parent.width
                    fontSizeMode: Text.HorizontalFit
                    minimumPixelSize: 14
                    font.pixelSize: 22
                    text: view.vm.CurrentBattleStarCount + " / " + view.vm.MaxBattleStarCount + " battle stars"
                }
                ProgressBar {
                    width: parent.width
                    value: view.vm.MaxBattleStarCount > 0 ? Math.min(1, view.vm.CurrentBattleStarCount / view.vm.MaxBattleStarCount) : 0
                }
            }
        }
        GameText {
            id: heading

            anchors.top: cargo.bottom
            anchors.topMargin: Theme.gap
            strong: true
            text: view.vm.Contributors.count > 0 ? "Loaded by" : ""
        }
        GameText {
            visible: view.isLoaded && view.vm.Contributors.count === 0
            anchors.top: cargo.bottom
            anchors.topMargin: Theme.margin
            width: parent.width
            horizontalAlignment: Text.AlignHCenter
            text: "Each star that a member wins in battle is loaded here."
        }
        ScrollList {
            anchors.fill: parent
            anchors.topMargin: heading.y + heading.height + 6
            model: view.vm.Contributors
            delegate: EmpireMemberCardView { width: ListView.view.width; counted: "round-star" }
        }
    }
    Popup {
        visible: view.wheel.IsActive
        closable: view.wheel.CanSpin
        title: view.wheel.SpinsLeft > 0 ? "What will it be?" : "That was the last spin"
        onClosed: view.wheel.OnCloseButtonPressed()

        PrizeWheel {
            anchors.horizontalCenter: parent.horizontalCenter
            width: Math.min(parent.width, view.height - 340)
            prizes: view.wheel.Prizes
            angle: view.wheel.Angle
        }
        AdOfferButton {
            visible: view.wheel.RequiresAd
            width: parent.width
            vm: view.wheel
            text: view.wheel.SpinsLeft > 1 ? "Spin again" : "Spin once more"
            usable: view.wheel.CanSpin && view.wheel.SpinsLeft > 0 && !waits && !vm.AdNotFound
            onClicked: view.wheel.OnSpinButtonPressed()
        }
        SlabButton {
            visible: !view.wheel.RequiresAd
            width: parent.width
            height: 62
            wide: true
            tint: Theme.go
            usable: view.wheel.CanSpin
            text: "Spin!"
            onClicked: view.wheel.OnSpinButtonPressed()
        }
    }
    Popup {
        visible: view.wheel.IsPrizeShown
        icon: "present"
        tint: Theme.gold
        title: "You have won!"
        onClosed: view.wheel.OnClaimButtonPressed()

        Item {
            width: parent.width
            height: 150

            Rays { anchors.centerIn: parent; width: 200; height: 200 }
            SpriteImage {
                id: prize

                anchors.centerIn: parent
                width: 120
                height: 120
                by: "ItemToResourceSprite"
                value: view.wheel.PrizeType
            }
            CountTag {
                anchors.right: prize.right
                anchors.bottom: prize.bottom
                height: 34
                count: view.wheel.PrizeCount
            }
        }
        Title {
            width: parent.width
            horizontalAlignment: Text.AlignHCenter
            text: Texts.of("ItemTypeEnum." + view.wheel.PrizeType)
        }
        SlabButton {
            anchors.horizontalCenter: parent.horizontalCenter
            width: 220
            height: 60
            tint: Theme.go
            text: "Take it"
            onClicked: view.wheel.OnClaimButtonPressed()
        }
    }
    Confetti { visible: view.wheel.IsPrizeShown }
}
