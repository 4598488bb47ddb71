import QtQuick

View {
    id: view

    Sheet {
        title: "Loot League"
        icon: "trophy"
        tint: Theme.build
        onClosed: view.vm.OnExitButtonPressed()

        ScrollList {
            anchors.fill: parent
            model: view.vm.RankList
            delegate: Views {
                required property var row

                width: ListView.view.width
                Component.onCompleted: viewModels = [row] // once it has its width: see InboxView
            }
        }
    }
}
