import QtQuick

// Text on a popup, which scrolls if it would take more than its share of the screen.
Flickable {
    id: root

    required property real room
    property alias markup: text.markup
    property alias horizontalAlignment: text.horizontalAlignment

    height: Math.min(contentHeight, room)
    contentHeight: text.height
    interactive: contentHeight > height
    clip: interactive

    ScrollFade { of: root }
    MarkupText {
        id: text

        width: root.width
    }
}
