import QtQuick

// What a player or an empire is called, just as they wrote it: rather small than cut.
Title {
    horizontalAlignment: Text.AlignLeft // also for names that are written from the right
    elide: Text.ElideRight
    maximumLineCount: 1
    fontSizeMode: Text.HorizontalFit
    minimumPixelSize: 10
}
