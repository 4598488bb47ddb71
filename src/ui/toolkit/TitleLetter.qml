import QtQuick

// A letter of the game's title, with a thick edge that is deeper below, and a lower half in shade.
Item {
    id: letter

    property string text
    property real size
    property color bright: "#ffe38a"
    property color deep: "#f7a928"
    readonly property real edge: size / 15

    component Glyph: Text {
        textFormat: Text.PlainText
        text: letter.text
        font.family: Theme.titleFont
        font.pixelSize: letter.size
    }
    width: face.implicitWidth
    height: face.implicitHeight

    Repeater {
        model: 13
        delegate: Glyph {
            required property int index
            readonly property real angle: index * Math.PI / 4

            x: index < 8 ? Math.cos(angle) * letter.edge : (index - 10) * letter.edge / 2.2
            y: index < 8 ? Math.sin(angle) * letter.edge : letter.edge * 2
            color: Theme.ink
        }
    }
    Glyph {
        id: face

        color: letter.bright
    }
    Item {
        y: letter.height * 0.52
        width: letter.width
        height: letter.height - y
        clip: true

        Glyph {
            y: -parent.y
            color: letter.deep
        }
    }
}
