import QtQuick

// The card at the foot of the start-up screens, within reach of a thumb.
View {
    id: view

    default property alias content: column.data
    property string title

    Panel {
        id: card

        width: Math.min(440, view.width - 2 * Theme.margin)
        height: column.height + 2 * padding
        anchors.horizontalCenter: parent.horizontalCenter
        anchors.bottom: parent.bottom
        anchors.bottomMargin: Math.max(Theme.margin, parent.height * 0.06)

        Column {
            id: column

            width: parent.width
            spacing: Theme.gap

            Title {
                width: parent.width
                visible: text !== ""
                horizontalAlignment: Text.AlignHCenter
                wrapMode: Text.WordWrap
                font.pixelSize: 24
                text: view.title
            }
        }
    }
}
