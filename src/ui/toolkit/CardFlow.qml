import QtQuick

// Cards in the middle of the page, as many side by side as `columns` says; each is `side` wide. Four stand as a square.
Flow {
    id: root

    property int columns: 3
    property real widest: 120

    readonly property int _cards: Array.from(children).filter(child => child.visible && child.height > 0).length
    readonly property int _inRow: _cards === columns + 1 ? Math.ceil(_cards / 2) : Math.min(_cards, columns)
    readonly property real side: parent ? Math.min(widest, (parent.width - (columns - 1) * spacing) / columns) : 0

    anchors.horizontalCenter: parent ? parent.horizontalCenter : undefined
    width: Math.max(0, _inRow * (side + spacing) - spacing + 1) // a whole point more, whatever is rounded
    spacing: Theme.gap
}
