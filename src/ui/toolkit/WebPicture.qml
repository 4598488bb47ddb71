import QtQuick

// A picture from the web, which fills its place and has soft corners. What stands behind it shows until it is there,
// and when there is none.
Item {
    id: root

    property string address
    property color around: Theme.paper // the ground on which it lies
    property int radius: 12

    // Another address begins anew: a picture that does not come must not leave the one before it.
    Repeater {
        model: root.address ? [root.address] : []

        Item {
            required property string modelData

            anchors.fill: parent
            opacity: image.status === Image.Ready ? 1 : 0
            Behavior on opacity { NumberAnimation { duration: Theme.calm } }

            SpriteImage {
                id: image

                anchors.fill: parent
                by: "UrlToSpriteAdapter"
                value: parent.modelData
                sourceSize: Qt.size(2 * width, 0)
                fillMode: Image.PreserveAspectCrop
            }
            Rectangle { // covers the corners
                anchors.fill: parent
                anchors.margins: -border.width
                radius: root.radius + border.width
                color: "transparent"
                border.color: root.around
                border.width: Math.ceil(0.42 * root.radius)
            }
        }
    }
}
