import QtQuick

// A white drawing, by name.
Image {
    property string name

    source: Theme.icon(name)
    sourceSize: Qt.size(width, height)
    fillMode: Image.PreserveAspectFit
    smooth: true
}
