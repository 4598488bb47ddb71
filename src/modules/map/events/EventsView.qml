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
            anchors.fill: parent
            spacing: Theme.gap + 2
            model: view.vm.EventsList
            delegate: Views {
                required property var row

                width: ListView.view.width
                Component.onCompleted: viewModels = [row] // once it has its width: see InboxView
            }
        }
        GameText {
            visible: view.vm.Notice !== ""
            anchors.centerIn: parent
            width: parent.width
            horizontalAlignment: Text.AlignHCenter
            text: visible ? Texts.of(view.vm.Notice) : ""
        }
    }
}
