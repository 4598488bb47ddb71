import QtQuick

// Plain text: what players wrote is never read as markup.
Text {
    property bool strong: false

    textFormat: Text.PlainText
    color: Theme.ink
    font.family: Theme.textFont
    font.pixelSize: Theme.normal
    font.weight: strong ? Font.ExtraBold : Font.DemiBold
    wrapMode: Text.WordWrap
}
