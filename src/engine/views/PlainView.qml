import QtQuick

// Stands in for a view that nobody has drawn yet: it lists what the view model has to say and to offer.
View {
    id: view

    required property var members // title, properties, operations
    property bool isOpen: true // a tap on the title folds it, for there may be others below

    implicitHeight: panel.y + content.implicitHeight + 44
    implicitWidth: 400

    Rectangle {
        id: panel

        height: view.isOpen ? Math.min(content.implicitHeight + 32, view.height - y - 12) : 56
        width: view.width - 24
        x: 12
        y: 12 + 56 * view.z
        border.color: "#2b2140"
        border.width: 3
        color: "#fff6e0"
        radius: 20

        MouseArea { anchors.fill: parent } // taps on the panel do not reach what is behind it
        Flickable {
            anchors.fill: parent
            anchors.margins: 16
            clip: true
            contentHeight: content.implicitHeight

            Column {
                id: content
                spacing: 6
                width: parent.width

                Text {
                    color: "#2b2140"
                    font.bold: true
                    font.pixelSize: 20
                    text: view.members.title.split("::").pop()
                    width: parent.width
                    wrapMode: Text.Wrap

                    MouseArea { anchors.fill: parent; onClicked: view.isOpen = !view.isOpen }
                }
                Repeater {
                    model: view.members.properties
                    Text {
                        required property string modelData
                        readonly property var value: view.vm[modelData]

                        color: "#2b2140"
                        font.pixelSize: 15
                        text: modelData + ": " + value
                        textFormat: Text.PlainText
                        width: content.width
                        wrapMode: Text.Wrap
                    }
                }
                Flow {
                    spacing: 8
                    topPadding: 8
                    width: content.width

                    Repeater {
                        model: view.members.operations
                        Rectangle {
                            id: button

                            required property string modelData

                            border.color: "#2b2140"
                            border.width: 2
                            color: tap.pressed ? "#3f8f44" : "#56b85a"
                            height: 44
                            radius: 10
                            width: label.implicitWidth + 28

                            Text {
                                id: label
                                anchors.centerIn: parent
                                color: "white"
                                font.bold: true
                                font.pixelSize: 15
                                text: button.modelData
                            }
                            MouseArea {
                                id: tap
                                anchors.fill: parent
                                onClicked: view.vm[button.modelData]()
                            }
                        }
                    }
                }
            }
        }
    }
}
