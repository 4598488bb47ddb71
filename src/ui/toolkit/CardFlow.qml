import QtQuick

// Cards in the middle of the page, at most `columns` side by side; each is `side` wide. Four stand as a square, and the
// last row is in the middle, too.
Item {
    id: root

    property int columns: 3
    property real widest: 120
    property real spacing: Theme.gap

    readonly property real side: Math.min(widest, (width - (columns - 1) * spacing) / columns)

    function _arrange() {
        const cards = Array.from(children).filter(child => child.visible && child.height > 0);
        const inRow = cards.length === columns + 1 ? Math.ceil(cards.length / 2) : columns;
        let y = 0;
        for (let i = 0; i < cards.length; i += inRow) {
            const row = cards.slice(i, i + inRow);
            row.forEach((card, index) => {
                card.x = (width - row.length * (side + spacing) + spacing) / 2 + index * (side + spacing);
                card.y = y;
            });
            y += Math.max(...row.map(card => card.height)) + spacing;
        }
        height = Math.max(0, y - spacing);
    }

    width: parent ? parent.width : 0
    onSideChanged: Qt.callLater(_arrange)
    onChildrenChanged: Qt.callLater(_arrange)
}
