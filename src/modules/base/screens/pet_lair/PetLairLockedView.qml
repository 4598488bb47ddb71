import QtQuick

View {
    id: view

    Sheet {
        title: "Pet Lair"
        subtitle: "Something stirs in the dark"
        by: "ParcelBuildingTypeToOwnSprite"
        value: "Lair"
        tint: Theme.build
        onClosed: view.vm.OnExitButtonPressed()

        Column {
            id: column

            width: parent.width
            spacing: Theme.gap

            PetPicture { gray: true }
            GameText {
                width: parent.width
                horizontalAlignment: Text.AlignHCenter
                text: "Two bright eyes look at you. With a few cookies it may come out, and stay."
            }
            SlabButton {
                width: parent.width
                wide: true
                pays: true
                icon: view.vm.ShowLoadingCircle ? "hourglass" : "cookie"
                text: "Make friends"
                usable: !view.vm.ShowLoadingCircle
                onClicked: view.vm.OnUnlockButtonPressed()
            }
        }
    }
}
