import QtQuick

// A line about a building: a picture or an icon, a text, and what stands below it.
Item {
    id: root

    default property alias content: column.data
    property alias icon: medal.icon
    property alias tint: medal.tint
    property alias by: sprite.by
    property alias value: sprite.value
    property alias text: label.markup

    implicitWidth: 400
    implicitHeight: Math.max(36, column.height)

    Medal {
        id: medal

        visible: !sprite.visible
        anchors.verticalCenter: parent.verticalCenter
        width: 36
        height: 36
    }
    SpriteImage {
        id: sprite

        anchors.verticalCenter: parent.verticalCenter
        visible: picture !== ""
        width: 36
        height: 36
    }
    Column {
        id: column

        x: 36 + Theme.gap
        width: parent.width - x
        anchors.verticalCenter: parent.verticalCenter

        MarkupText {
            id: label

            width: parent.width
            strong: true
        }
    }
}
