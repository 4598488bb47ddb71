import QtQuick

// A thing that the player gets or may get.
Rectangle {
    id: root

    property string icon
    property alias picture: sprite.picture
    property alias by: sprite.by // finds the picture, as in a SpriteImage
    property alias value: sprite.value
    property string text
    property string amount
    property string ribbon // such as "New!"
    property string more // how many more of it there can be
    property color amountTint: Theme.ink
    property color tint: Theme.gold
    property bool locked: false
    property bool chosen: false
    property bool hasInfo: false

    signal clicked
    signal infoClicked

    implicitWidth: 104
    implicitHeight: 132
    radius: 16
    color: chosen ? Theme.pale(root.tint) : "white"
    border.color: chosen ? root.tint : Theme.ink
    border.width: 3
    scale: touch.pressed ? 0.96 : 1
    Behavior on scale { NumberAnimation { duration: Theme.quick } }

    // What is new stands on gold, what is more on the sky.
    Rectangle {
        visible: root.ribbon !== "" || root.more !== ""
        x: 3
        y: 3
        width: parent.width - 6
        height: 78
        radius: parent.radius - 3
        gradient: Gradient {
            GradientStop { position: 0; color: root.ribbon ? "#ffe9a8" : "#a9d8fb" }
            GradientStop { position: 1; color: root.ribbon ? "#ffd777" : "#6fbdf5" }
        }
    }
    Medal {
        visible: root.locked || !sprite.visible
        anchors.horizontalCenter: parent.horizontalCenter
        y: 12
        width: 62
        height: 62
        round: false
        border.width: 0
        icon: root.locked ? "padlock" : root.icon
        tint: root.locked ? Theme.idle : root.tint
    }
    SpriteImage {
        id: sprite

        anchors.horizontalCenter: parent.horizontalCenter
        y: 8
        visible: picture !== "" && !root.locked
        width: 70
        height: 70
    }
    Rectangle {
        visible: root.amount !== ""
        anchors.right: parent.right
        anchors.rightMargin: Math.max(10, parent.width / 2 - 42) // at the picture
        y: 55
        width: label.width + 14
        height: 24
        radius: height / 2
        color: root.amountTint

        Title {
            id: label

            anchors.centerIn: parent
            color: "white"
            font.pixelSize: Theme.normal
            text: root.amount
        }
    }
    GameText {
        anchors.horizontalCenter: parent.horizontalCenter
        y: 78
        width: parent.width - 12
        height: parent.height - y - 6
        horizontalAlignment: Text.AlignHCenter
        verticalAlignment: Text.AlignVCenter
        font.pixelSize: 14
        lineHeight: 0.8
        elide: Text.ElideRight
        maximumLineCount: 2
        text: Theme.whole(Theme.quiet(root.text))
    }
    Ribbon {
        visible: root.ribbon !== ""
        anchors.horizontalCenter: parent.horizontalCenter
        y: -9
        tint: Theme.battle
        text: root.ribbon
    }
    Rectangle {
        visible: root.more !== ""
        anchors.right: parent.right
        anchors.rightMargin: -6
        y: -6
        width: Math.max(height, extra.width + 14)
        height: 28
        radius: 14
        color: Theme.gain
        border.color: Theme.ink
        border.width: 2

        Title {
            id: extra

            anchors.centerIn: parent
            color: "white"
            font.pixelSize: Theme.normal
            text: root.more
        }
    }
    Touch {
        id: touch

        anchors.fill: parent
        onTapped: root.clicked()
    }
    InfoCorner {
        visible: root.hasInfo
        anchors.right: parent.right
        onClicked: root.infoClicked()
    }
}
