import QtQuick

View {
    id: view

    Sheet {
        title: "Your pet"
        subtitle: "Level " + view.vm.PetLevel
        icon: "paw-print"
        tint: Theme.build
        onClosed: view.vm.OnExitButtonPressed()

        Column {
            id: column

            width: parent.width
            spacing: Theme.gap + 4

            PetPicture { level: view.vm.PetLevel }
            Repeater {
                model: [
                    { icon: "hearts", tint: Theme.battle, text: "Health", value: view.vm.HitPointPercentage },
                    { icon: "triple-claws", tint: Theme.build, text: "Damage", value: view.vm.DamagePercentage },
                    { icon: "chest", tint: Theme.gold, text: "What it brings home", value: view.vm.FetchRewardPercentage },
                    { icon: "electric", tint: Theme.map, text: "Cost to wake it", value: view.vm.RechargeCostPercentage }
                ]
                delegate: DetailRow {
                    id: line

                    required property var modelData

                    width: column.width
                    icon: modelData.icon
                    tint: modelData.tint
                    text: modelData.text

                    ProgressBar {
                        width: parent.width
                        fill: line.modelData.tint
                        value: line.modelData.value
                    }
                }
            }
        }
    }
}
