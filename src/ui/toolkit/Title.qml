import QtQuick

Text {
    property bool outlined: false

    textFormat: Text.PlainText
    color: outlined ? "white" : Theme.ink
    font.family: Theme.titleFont
    font.pixelSize: Theme.large
    style: outlined ? Text.Outline : Text.Normal
    styleColor: Theme.ink
}
