import QtQuick

View {
    id: view

    Sheet {
        title: Texts.of("Events.List.Title")
        subtitle: Texts.of("Events.List.Text")
        icon: "ringing-bell"
        tint: Theme.map
        onClosed: view.vm.OnExitButtonPressed()

        ScrollList {
            id: list

            anchors.fill: parent
            spacing: Theme.gap + 2
            model: view.vm.EventsList
            delegate: Views {
                required property var row

                width: ListView.view.width
                Component.onCompleted: viewModels = [row] // once it has its width: see InboxView
            }
        }
        LoadNotice {
            visible: list.count === 0
            loading: view.vm.Loading
            emptyText: Texts.of("Events.None")
        }
    }
}
