import QtQuick

// A wide offer of the shop: a picture, what it is good for, and its price.
Item {
    id: root

    default property alias content: below.data
    property alias by: picture.by
    property alias value: picture.value
    property string title
    property string text
    property string price
    property alias tag: button.price // what its button gives
    property string note // beside the price
    property string badge
    property color tint: Theme.magic
    property color priceTint: Theme.go
    property bool usable: true
    property bool hasInfo: false

    readonly property real pictureSide: width * 0.31 // the picture's part

    signal clicked
    signal priceClicked
    signal infoClicked

    implicitWidth: 476
    implicitHeight: Math.max(152, words.height + button.height + 34)

    Rectangle {
        y: 5
        width: parent.width
        height: parent.height - 5
        radius: card.radius
        color: Theme.ink
    }
    Rectangle {
        id: card

        width: parent.width
        height: parent.height - 5
        radius: 18
        border.color: Theme.ink
        border.width: 3
        gradient: Gradient {
            orientation: Gradient.Horizontal
            GradientStop { position: 0; color: Qt.tint("white", Qt.alpha(root.tint, 0.7)) }
            GradientStop { position: 0.42; color: Theme.pale(root.tint) }
            GradientStop { position: 0.6; color: "white" }
        }
        Touch {
            anchors.fill: parent
            onTapped: root.clicked()
        }
        Rays {
            anchors.centerIn: picture
            width: picture.width * 1.06
            height: width
            tint: "white"
        }
        SpriteImage {
            id: picture

            x: 6 + (root.pictureSide - width) / 2
            anchors.verticalCenter: parent.verticalCenter
            width: Math.min(parent.height - 14, root.pictureSide)
            height: width
        }
        Rectangle {
            visible: root.badge !== ""
            x: 8
            y: 8
            width: value.width + 16
            height: 26
            radius: 13
            color: Theme.refusal
            border.color: Theme.paper
            border.width: 2

            GameText {
                id: value

                anchors.centerIn: parent
                strong: true
                color: "white"
                font.pixelSize: 14
                text: root.badge
            }
        }
        Column {
            id: words

            x: root.pictureSide + 18
            y: 10
            width: parent.width - x - 12
            spacing: 2

            Title {
                width: parent.width - (root.hasInfo ? info.width - 10 : 0)
                font.pixelSize: 22
                wrapMode: Text.Wrap
                maximumLineCount: 2
                elide: Text.ElideRight
                text: root.title
            }
            GameText {
                visible: text !== ""
                width: parent.width
                font.pixelSize: 15
                lineHeight: 0.85
                maximumLineCount: 3
                elide: Text.ElideRight
                text: root.text
            }
            Row {
                id: below

                spacing: 6
            }
        }
        GameText {
            readonly property bool isNarrow: width < 70 // times take two lines there

            x: words.x
            width: button.x - x - 8
            anchors.verticalCenter: button.verticalCenter
            strong: true
            opacity: 0.8
            font.pixelSize: isNarrow ? 12 : 14
            lineHeight: 0.8
            maximumLineCount: 5
            elide: Text.ElideRight
            text: isNarrow ? root.note.replace(/\u00a0/g, " ") : root.note
        }
        SlabButton {
            id: button

            anchors.right: parent.right
            anchors.bottom: parent.bottom
            anchors.margins: 10
            width: Math.max(112, implicitWidth)
            height: isPriced ? 76 : 50
            wide: true
            tint: root.priceTint
            text: root.price
            usable: root.usable
            onClicked: root.priceClicked()
        }
        Item {
            id: info

            visible: root.hasInfo
            anchors.right: parent.right
            width: Theme.touch
            height: width

            Medal {
                anchors.centerIn: parent
                width: 28
                height: 28
                border.width: 2
                icon: "info"
                tint: Theme.map
            }
            Touch {
                anchors.fill: parent
                onTapped: root.infoClicked()
            }
        }
    }
}
