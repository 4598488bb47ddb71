import QtQuick

// Cards side by side, as many as have room. Each takes its width from `side`.
Flow {
    readonly property int columns: Math.max(1, Math.floor((width + spacing) / (98 + spacing)))
    readonly property real side: Math.floor((width - (columns - 1) * spacing) / columns)

    width: parent.width
    spacing: 8
}
