import QtQuick

View {
    id: view

    Popup {
        title: view.vm.Title.replace(/([a-z])([A-Z])/g, "$1 $2").replace(/ (Confirm )?(Screen|Popup|View)$/, "")
        onClosed: view.vm.OnCloseClicked()

        GameText {
            width: parent.width
            horizontalAlignment: Text.AlignHCenter
            text: "This part of the realms is not open yet."
        }
    }
}
