import QtQuick

// The picture that an adapter finds for a value, or that `picture` names.
Image {
    id: root

    property alias by: adapted.by
    property alias value: adapted.value
    property string picture: adapted.result
    property bool gray: false // of what cannot be used
    property int outline: 0 // its width, in the picture's own points
    property color outlineColor: Theme.gold

    source: gray ? Pictures.gray(picture) : outline ? Pictures.outlined(picture, outlineColor, outline) : picture
    // In dots of the screen; only what can be drawn in any size is asked for in points.
    sourceSize: Qt.size(width * density, height * density)
    asynchronous: !_isHere
    onStatusChanged: if (status === Image.Ready) _isHere = true

    readonly property real density: /^image:|\.svg$/.test(source) ? 1 : Screen.devicePixelRatio
    property bool _isHere: false // the first picture may come a moment later; one that replaces it must not flash
    fillMode: Image.PreserveAspectFit

    Adapted { id: adapted }
}
