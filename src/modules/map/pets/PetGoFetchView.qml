import QtQuick

View {
    id: view

    Popup {
        title: "Go fetch!"
        onClosed: view.vm.OnCloseButtonPressed()

        PetPicture { level: view.vm.PetLevel }
        GameText {
            width: parent.width
            horizontalAlignment: Text.AlignHCenter
            text: "Your pet runs off and brings back what it finds. Then it takes a nap."
        }
        SlabButton {
            anchors.horizontalCenter: parent.horizontalCenter
            wide: true
            width: 220
            height: 60
            icon: "paw-print"
            text: "Fetch!"
            usable: !view.vm.IsLoading && !view.vm.IsSending
            onClicked: view.vm.OnGoFetchPressed()
        }
    }
}
