import QtQuick

// Who plays: below the resource bars.
Rectangle {
    id: root

    property string name
    property string detail
    property int avatar: 0 // a crown stands for none
    property int people: 0

    x: Theme.margin
    y: 66
    width: Math.max(200, Math.min(title.x + title.implicitWidth + 12, parent.width - 2 * x))
    height: 54
    radius: 12
    color: Theme.bar
    border.color: "#66ffffff"
    border.width: 1

    KeepClear { anchors.fill: parent }
    Medal {
        x: 6
        anchors.verticalCenter: parent.verticalCenter
        width: 42
        height: 42
        round: false
        icon: portrait.visible ? "" : "crown"

        SpriteImage {
            id: portrait

            visible: picture !== "" && root.avatar > 0
            anchors.fill: parent
            anchors.margins: 3
            by: "IntToProfilePicSpriteAdapter"
            value: root.avatar
        }
    }
    NameTitle {
        id: title

        x: 58
        y: 8
        width: parent.width - x - 8
        color: "white"
        font.pixelSize: 18
        text: root.name
    }
    GameText {
        x: 58
        y: 28
        color: "#f8d999"
        font.pixelSize: 13
        text: root.detail
    }
    GameText {
        visible: root.people > 0
        anchors.right: parent.right
        anchors.rightMargin: 12
        y: 28
        color: "#f8d999"
        font.pixelSize: 13
        text: Adapters.IntToCondensedNumberString(root.people)

        Icon {
            anchors.right: parent.left
            anchors.rightMargin: 3
            anchors.verticalCenter: parent.verticalCenter
            width: 15
            height: 15
            name: "meeple"
        }
    }
}
