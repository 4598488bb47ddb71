import QtQuick

// Rows that scroll. It makes only those in sight, and stays where the player left it when all rows are replaced.
ListView {
    id: root

    property int _row: 0 // the first in sight when the player last moved it
    property bool _isEmpty: true

    clip: true
    spacing: 8
    boundsBehavior: Flickable.DragAndOvershootBounds

    ScrollFade { of: root }

    onMovementEnded: _row = Math.max(0, indexAt(width / 2, contentY + spacing))
    onCountChanged: {
        if (_isEmpty && count > 0 && _row > 0) positionViewAtIndex(Math.min(_row, count - 1), ListView.Beginning);
        _isEmpty = count === 0;
    }
}
