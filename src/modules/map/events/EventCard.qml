import QtQuick

// An event in the list: its name and how long it lasts on a coloured head, then what it is about, what can be earned,
// and what the player can do. A tap opens it.
Rectangle {
    id: root

    required property var vm
    default property alias actions: buttons.data
    property alias details: more.data
    readonly property var event: vm.EventItemSubViewModel
    property string title: event.Title
    property string text: event.Description
    property string time: vm.DeadlineText
    property string logo // of a merchant, by its address
    property color tint: Theme.map

    component Action: SlabButton {
        readonly property int _shown: parent ? Math.max(1, parent.visibleChildren.length) : 1

        width: parent ? (parent.width - (_shown - 1) * parent.spacing) / _shown : 0
        height: 50
        wide: true
    }

    implicitWidth: 400
    implicitHeight: body.y + body.height + 14
    radius: 18
    color: "white"
    border.color: Theme.ink
    border.width: 2

    ResyncTimer { vm: root.vm; property: "DeadlineText" }
    Touch {
        anchors.fill: parent
        onTapped: root.vm.OnViewPopupButtonPressed()
    }
    Rectangle {
        id: head

        x: 2
        y: 2
        width: parent.width - 4
        height: 62
        radius: 16
        gradient: Gradient {
            GradientStop { position: 0; color: Qt.lighter(root.tint, 1.15) }
            GradientStop { position: 1; color: root.tint }
        }

        Rectangle { // only the upper corners are round
            anchors.bottom: parent.bottom
            width: parent.width
            height: parent.radius
            color: root.tint
        }
    }
    SpriteImage {
        x: 9
        y: 6
        width: 56
        height: 56
        by: "EventTypeToSpriteAdapter"
        value: root.event.EventType
    }
    WebPicture {
        x: 14
        y: 11
        width: 46
        height: 46
        around: "white"
        address: root.logo
    }
    Column {
        x: 74
        width: parent.width - x - 14
        anchors.verticalCenter: head.verticalCenter
        spacing: -1

        Title {
            width: parent.width
            outlined: true
            font.pixelSize: 21
            fontSizeMode: Text.HorizontalFit
            minimumPixelSize: 14
            elide: Text.ElideRight
            text: root.title
        }
        Row {
            visible: root.time !== ""
            spacing: 5

            Icon { anchors.verticalCenter: parent.verticalCenter; width: 15; height: 15; name: "hourglass" }
            GameText { color: "white"; style: Text.Outline; styleColor: Theme.ink; strong: true; font.pixelSize: 14; text: root.time }
        }
    }
    Column {
        id: body

        x: 14
        y: 74
        width: parent.width - 2 * x
        spacing: Theme.gap

        GameText {
            width: parent.width
            visible: text !== ""
            lineHeight: 0.9
            maximumLineCount: 4
            elide: Text.ElideRight
            text: root.text
        }
        Column {
            id: more

            width: parent.width
            visible: children.length > 0
            spacing: Theme.gap
        }
        Row {
            id: buttons

            width: parent.width
            visible: children.length > 0
            spacing: 8
        }
    }
}
