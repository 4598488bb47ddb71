import QtQuick

View {
    id: view

    readonly property int page: view.vm.ShouldShowFirstScreen ? 1 : view.vm.ShouldShowSecondScreen ? 2
                              : view.vm.ShouldShowThirdScreen ? 3 : view.vm.ShouldShowFourthScreen ? 4 : 0

    Title {
        anchors.centerIn: parent
        width: parent.width - 4 * Theme.margin
        horizontalAlignment: Text.AlignHCenter
        wrapMode: Text.WordWrap
        outlined: true
        font.pixelSize: 32
        text: ["", "Long ago, the realms were one.", "Then the great halls fell silent.",
               "Now the land waits for builders.", "It waits for you."][view.page]
    }
}
