import QtQuick

Item {
    signal clicked

    implicitWidth: Theme.touch
    implicitHeight: Theme.touch

    Medal {
        anchors.centerIn: parent
        width: 36
        height: 36
        tint: touch.pressed ? Qt.darker(Theme.refusal, 1.2) : Theme.refusal

        Repeater {
            model: [45, -45]
            Rectangle {
                required property int modelData

                anchors.centerIn: parent
                width: 18
                height: 5
                radius: 2.5
                rotation: modelData
                antialiasing: true
            }
        }
    }
    Touch {
        id: touch

        anchors.fill: parent
        onTapped: parent.clicked()
    }
}
