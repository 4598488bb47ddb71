import QtQuick

Item {
    signal clicked

    implicitWidth: Theme.touch
    implicitHeight: Theme.touch

    Medal {
        anchors.centerIn: parent
        width: 36
        height: 36
        icon: "cross-mark"
        tint: touch.pressed ? Qt.darker(Theme.refusal, 1.2) : Theme.refusal
    }
    Touch {
        id: touch

        anchors.fill: parent
        onTapped: parent.clicked()
    }
}
