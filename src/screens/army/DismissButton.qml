import QtQuick

// Takes one from a card in the army.
Rectangle {
    id: root

    signal clicked

    anchors.fill: parent
    radius: 10
    color: touch.pressed ? Qt.darker(Theme.refusal, 1.2) : Theme.refusal

    Icon {
        anchors.centerIn: parent
        width: 22
        height: 22
        name: "minus"
    }
    Touch {
        id: touch

        anchors.fill: parent
        anchors.margins: -7
        onTapped: root.clicked()
    }
}
