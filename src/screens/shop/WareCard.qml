import QtQuick

// A thing on a shelf of the shop: what one gets, and what it costs.
Item {
    id: root

    property alias by: picture.by
    property alias value: picture.value
    property string title
    property string amount
    property string price
    property int priceType // an ItemTypeEnum, unless the price is money
    property color tint: Theme.magic // behind the picture
    property color priceTint: Theme.go
    property bool affordable: true
    property bool sold: false
    property bool hasInfo: false

    signal clicked
    signal infoClicked

    implicitWidth: 124
    implicitHeight: 184
    scale: touch.pressed ? 0.96 : 1
    Behavior on scale { NumberAnimation { duration: Theme.quick } }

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
        radius: 16
        color: "white"
        border.color: Theme.ink
        border.width: 3

        Rectangle {
            x: 3
            y: 3
            width: parent.width - 6
            height: picture.height + 12
            radius: 13
            gradient: Gradient {
                GradientStop { position: 0; color: Qt.lighter(root.sold ? Theme.idle : root.tint, 1.75) }
                GradientStop { position: 1; color: Qt.lighter(root.sold ? Theme.idle : root.tint, 1.3) }
            }
        }
        SpriteImage {
            id: picture

            anchors.horizontalCenter: parent.horizontalCenter
            y: 9
            width: Math.min(parent.width - 16, root.height - 98)
            height: width
            gray: root.sold
        }
        Rectangle {
            visible: root.amount !== ""
            anchors.right: parent.right
            anchors.rightMargin: 8
            y: picture.y + picture.height - height
            width: count.width + 14
            height: 25
            radius: height / 2
            color: Theme.ink

            Title {
                id: count

                anchors.centerIn: parent
                color: "white"
                font.pixelSize: Theme.normal
                text: root.amount
            }
        }
        GameText {
            x: 6
            y: picture.y + picture.height + 6
            width: parent.width - 12
            height: plate.y - y
            horizontalAlignment: Text.AlignHCenter
            verticalAlignment: Text.AlignVCenter
            strong: true
            font.pixelSize: Math.floor(15 / Math.max(0.6, root.scale)) // a smaller card is as easy to read
            fontSizeMode: Text.Fit
            minimumPixelSize: 12
            lineHeight: 0.8
            maximumLineCount: 2
            elide: Text.ElideRight
            text: Theme.whole(root.title)
        }
        Rectangle {
            id: plate

            x: 3
            y: parent.height - height - 3
            width: parent.width - 6
            height: 36
            radius: 13
            color: root.sold ? Theme.idle : root.affordable ? root.priceTint : Theme.paperShade

            Row {
                anchors.centerIn: parent
                spacing: 4

                SpriteImage {
                    visible: root.priceType > 0 && !root.sold
                    anchors.verticalCenter: parent.verticalCenter
                    width: 24
                    height: 24
                    by: "ItemToResourceSprite"
                    value: root.priceType
                }
                CalmTitle {
                    anchors.verticalCenter: parent.verticalCenter
                    outlined: root.sold || root.affordable
                    color: root.sold || root.affordable ? "white" : Theme.refusal
                    font.pixelSize: 18
                    label: root.sold ? Texts.of("Shop.Sold", [], "Yours") : root.price
                }
            }
        }
    }
    Touch {
        id: touch

        anchors.fill: parent
        onTapped: root.clicked()
    }
    Item {
        visible: root.hasInfo
        anchors.right: parent.right
        width: Theme.touch / Math.max(0.5, root.scale)
        height: width

        Medal {
            anchors.right: parent.right
            anchors.rightMargin: 7
            y: 7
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
