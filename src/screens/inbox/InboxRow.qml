import QtQuick

// One message: a picture, who or what, a few lines, how long ago, and what the player can do about it.
Rectangle {
    id: root

    required property var vm
    default property alias actions: buttons.data
    property alias details: more.data
    property string title
    property string text
    property string icon
    property color tint: Theme.map
    property alias by: sprite.by
    property alias value: sprite.value
    property bool isPlayer: false // a tap on the picture opens their profile
    property bool leadsOn: isPlayer // ... or tells the entry
    property bool isGift: false // something to collect

    signal pictureTapped

    component Action: SlabButton {
        width: (parent.width - (parent.children.length - 1) * parent.spacing) / parent.children.length
        height: 46
        wide: true
    }

    implicitWidth: 400
    implicitHeight: Math.max(76, column.height + 20)
    radius: 16
    color: isGift ? Theme.pale(Theme.gold) : "white"
    border.color: isGift ? Theme.gold : Theme.paperShade
    border.width: 2

    Rectangle {
        id: portrait

        x: 10
        y: 10
        width: 56
        height: 56
        radius: 14
        color: sprite.visible ? Theme.paperShade : "transparent"

        SpriteImage {
            id: sprite

            visible: picture !== ""
            anchors.fill: parent
            anchors.margins: 3
        }
        Medal {
            visible: !sprite.visible
            anchors.fill: parent
            round: false
            border.width: 0
            icon: root.icon || "envelope"
            tint: root.tint
        }
        Touch {
            enabled: root.leadsOn
            anchors.fill: parent
            onTapped: root.isPlayer ? root.vm.OnViewProfilePressed() : root.pictureTapped()
        }
    }
    Column {
        id: column

        x: 76
        y: 10
        width: parent.width - x - 12
        spacing: 2

        Item {
            width: parent.width
            height: Math.max(title.height, ago.height)

            NameTitle {
                id: title

                width: parent.width - ago.width - 8
                font.pixelSize: 18
                text: root.title
            }
            GameText {
                id: ago

                anchors.right: parent.right
                anchors.verticalCenter: title.verticalCenter
                opacity: 0.6
                font.pixelSize: Theme.small
                text: root.vm.TimeSinceNotification < 0 ? "" : Texts.of("Inbox.BaseAttacked.Ago", [Adapters.TimeSpanToLooseString(Math.max(60, root.vm.TimeSinceNotification))])
            }
        }
        GameText {
            width: parent.width
            visible: text !== ""
            opacity: 0.8
            font.pixelSize: 15
            lineHeight: 0.85
            maximumLineCount: 5
            elide: Text.ElideRight
            text: root.text
        }
        Flow {
            id: more

            visible: children.length > 0
            width: parent.width
            topPadding: 2
            spacing: 10
        }
        Row {
            id: buttons

            visible: children.length > 0
            width: parent.width
            topPadding: 6
            spacing: 8
        }
    }
}
