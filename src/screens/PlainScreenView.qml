import QtQuick

View {
    id: view

    Popup {
        readonly property string words: view.vm.Title.replace(/([a-z])([A-Z])/g, "$1 $2")
            .replace(/ (Confirm |Learn More )?(Screen|Popup|View)$/, "")

        title: Texts.of("Screen." + view.vm.Title, [], words)
        onClosed: view.vm.OnCloseClicked()

        GameText {
            width: parent.width
            horizontalAlignment: Text.AlignHCenter
            text: "This part of the realms is not open yet."
        }
    }
}
