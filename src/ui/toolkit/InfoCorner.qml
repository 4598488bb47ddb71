import QtQuick

// The small sign in the corner of a card that tells more about it.
Item {
    signal clicked

    width: Theme.touch
    height: Theme.touch

    Medal {
        anchors.right: parent.right
        anchors.rightMargin: 5
        y: 5
        width: 24
        height: 24
        border.width: 2
        icon: "info"
        tint: Theme.map
    }
    Touch {
        anchors.fill: parent
        onTapped: parent.clicked()
    }
}
