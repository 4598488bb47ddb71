import QtQuick

View {
    id: view

    Countdown { id: war; vm: view.vm; running: view.vm.HasUpcomingBattle }
    Sheet {
        title: Texts.of("ImperialBuildingTypeEnum.105")
        subtitle: !view.vm.HasUpcomingBattle ? "What hangs on it fights beside its owner in the next war"
            : war.isOver ? "The war has begun!" : "Next war in " + war.text
        by: "SpriteAddressToSprite"
        value: "ImperialCity.SummoningTree"
        tint: Theme.go
        onClosed: view.vm.OnExitButtonPressed()

        LoadNotice {
            visible: view.vm.EmpireMemberEntries.count === 0
            isLoading: view.vm.IsLoading
            icon: "deku-tree"
            loadingText: "The leaves rustle…"
            emptyText: "Nobody asks for troops right now."
        }
        ScrollList {
            anchors.fill: parent
            model: view.vm.EmpireMemberEntries
            delegate: ListRow {
                id: request

                required property var vm

                width: ListView.view.width
                height: 78
                tint: Theme.go
                by: "IntToProfilePicSpriteAdapter"
                value: vm.Avatar
                chosen: vm.IsPlayer
                title: vm.IsPlayer ? "Your own request" : vm.Username
                subtitle: vm.CurrentArmySpace >= vm.MaxArmySpace ? "Full" : vm.IsPlayer ? "See who stands by you" : "Tap to send help"
                onClicked: vm.OnEntryPressed()

                Column {
                    anchors.verticalCenter: parent.verticalCenter
                    spacing: 4

                    Title {
                        anchors.right: parent.right
                        font.pixelSize: Theme.normal
                        text: request.vm.CurrentArmySpace + " / " + request.vm.MaxArmySpace
                    }
                    ProgressBar {
                        width: 84
                        value: request.vm.MaxArmySpace > 0 ? request.vm.CurrentArmySpace / request.vm.MaxArmySpace : 0
                    }
                }
            }
        }
    }
}
