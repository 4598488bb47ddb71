import QtQuick

// The great hall's page: what its citizens have paid, and who they are.
View {
    id: view

    component Heading: Title { width: parent.width; font.pixelSize: Theme.large }
    component Line: GameText { width: parent.width; font.pixelSize: 14; opacity: 0.8 }

    Sheet {
        title: "Great Hall"
        subtitle: "Level " + view.vm.GreatHallLevel
        by: "KeyValueToParcelBuildingSprite"
        value: ["CenterTower", view.vm.GreatHallLevel]
        tint: Theme.gold
        onClosed: view.vm.OnExitButtonPressed()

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

                Column {
                    width: parent.width
                    spacing: 4

                    Heading { text: "Taxes" }
                    Row {
                        spacing: 8

                        Title {
                            id: taxes

                            font.pixelSize: Theme.huge
                            text: Adapters.IntToNumberString(view.vm.TaxAmount)
                        }
                        GameText {
                            anchors.baseline: taxes.baseline
                            text: "of " + Adapters.IntToNumberString(view.vm.TaxMax) + " gold"
                        }
                    }
                    ProgressBar {
                        width: parent.width
                        height: 16
                        fill: Theme.gold
                        value: view.vm.TaxMax > 0 ? view.vm.TaxAmount / view.vm.TaxMax : 0
                    }
                    Line {
                        text: Adapters.IntToNumberString(view.vm.CurrentTaxRate) + " an hour"
                            + (view.vm.TaxesBoosted ? ", boosted for " + view.vm.TaxBoostTimeLeftText : "")
                    }
                }
                Row {
                    width: parent.width
                    spacing: Theme.gap

                    SlabButton {
                        width: (parent.width - parent.spacing) / 2
                        wide: true
                        icon: "two-coins"
                        tint: Theme.gold
                        text: "Collect"
                        usable: view.vm.CanCollectTax
                        onClicked: view.vm.OnCollectButtonPressed()
                        onRefused: view.vm.OnCollectRefused()
                    }
                    SlabButton {
                        width: (parent.width - parent.spacing) / 2
                        wide: true
                        icon: "clapperboard"
                        tint: Theme.magic
                        text: view.vm.TaxesBoosted ? "Boosted" : "Boost"
                        usable: !view.vm.TaxesBoosted && !view.vm.IsWatchingAd
                        onClicked: view.vm.OnWatchAdButtonPressed()
                    }
                }
                Rectangle { width: parent.width; height: 2; color: Theme.paperShade }
                Item {
                    width: parent.width
                    height: 64

                    Medal {
                        id: people

                        width: 60
                        height: 60
                        anchors.verticalCenter: parent.verticalCenter
                        icon: "meeple-group"
                        tint: Theme.build
                    }
                    Column {
                        x: people.width + Theme.gap
                        width: parent.width - x - info.width
                        anchors.verticalCenter: parent.verticalCenter
                        spacing: 2

                        Heading { text: view.vm.CitizenCount + " / " + view.vm.CitizenMax + " citizens" }
                        Line {
                            text: !view.vm.CanGenerateCitizens ? "No room for another" : view.vm.TimeUntilNextCitizenPercentage >= 100
                                ? "One waits at the gate" : "The next comes in " + view.vm.TimeUntilNextCitizenText
                        }
                        ProgressBar { // on the way of the next one
                            width: parent.width - Theme.gap
                            fill: Theme.build
                            value: view.vm.TimeUntilNextCitizenPercentage / 100
                        }
                    }
                    SlabButton {
                        id: info

                        anchors.right: parent.right
                        anchors.verticalCenter: parent.verticalCenter
                        width: 54
                        wide: true
                        icon: "info"
                        tint: Theme.map
                        onClicked: view.vm.OnAlertButtonPressed()
                    }
                }
                SlabButton {
                    width: parent.width
                    wide: true
                    icon: "meeple"
                    tint: Theme.build
                    text: "Welcome a citizen"
                    usable: view.vm.CanPressClaimCitizen && view.vm.TimeUntilNextCitizenPercentage >= 100
                    onClicked: view.vm.OnClaimCitizenButtonPressed()
                    onRefused: view.vm.OnClaimCitizenButtonPressed()

                    AlertIconView { vm: view.vm.ClaimCitizenButtonAlertIcon; anchors.right: parent.right }
                }
            }
        }
    }
}
