import QtQuick

// What somebody has said: the player's own words stand on the right.
Item {
    id: entry

    required property var vm
    property string ownName // of the player
    readonly property bool isOwn: vm.Username === ownName

    implicitWidth: 400
    implicitHeight: bubble.height

    SpriteImage {
        id: face

        x: entry.isOwn ? parent.width - width : 0
        anchors.bottom: parent.bottom
        width: 44
        height: 44
        by: "IntToProfilePicSpriteAdapter"
        value: entry.vm.AvatarId
    }
    Rectangle {
        id: bubble

        readonly property real room: parent.width - 2 * 52

        x: entry.isOwn ? parent.width - 52 - width : 52
        width: Math.min(room, Math.max(whole.implicitWidth + 24, name.implicitWidth + ago.implicitWidth + 36))
        height: Math.ceil(words.y + words.height + 8) // a part of a point would cut off the border of the last one
        radius: 14
        color: entry.isOwn ? Theme.pale(Theme.go) : "white"
        border.color: entry.isOwn ? Theme.go : Theme.paperShade
        border.width: 2

        GameText {
            id: name

            x: 12
            y: 5
            width: Math.min(implicitWidth, bubble.room - ago.implicitWidth - 36)
            elide: Text.ElideRight
            fontSizeMode: Text.HorizontalFit
            minimumPixelSize: 10
            maximumLineCount: 1
            strong: true
            font.pixelSize: 14
            text: entry.vm.Username
        }
        GameText {
            id: ago

            anchors.right: parent.right
            anchors.rightMargin: 12
            anchors.baseline: name.baseline
            opacity: 0.6
            font.pixelSize: 12
            text: entry.vm.TimeSinceSent < 60 ? "now" : Texts.of("Inbox.BaseAttacked.Ago", [Adapters.TimeSpanToLooseString(entry.vm.TimeSinceSent)])
        }
        GameText { id: whole; visible: false; wrapMode: Text.NoWrap; text: entry.vm.Message }
        GameText {
            id: words

            x: 12
            y: 24
            width: parent.width - 24
            wrapMode: Text.WrapAtWordBoundaryOrAnywhere
            lineHeight: 0.9
            text: entry.vm.Message
        }
    }
}
