import QtQuick

// A white drawing, by name.
Image {
    property string name

    source: Theme.icon(name)
    sourceSize: Qt.size(width, height)
    asynchronous: !_isHere
    onStatusChanged: if (status === Image.Ready) _isHere = true

    property bool _isHere: false // see SpriteImage
    fillMode: Image.PreserveAspectFit
    smooth: true
}
