import QtQuick

// A button in the world. It is large enough for a thumb also where the world is seen from afar.
Medal {
    id: root

    property bool usable: true
    property alias cooldown: touch.cooldown
    property alias pays: touch.wary // as on a SlabButton

    signal clicked

    width: 62
    height: 62
    border.width: 4
    tint: Theme.go
    opacity: usable ? 1 : 0.55
    scale: touch.pressed && usable ? 0.92 : 1

    Touch {
        id: touch

        anchors.fill: parent
        anchors.margins: -4
        onTapped: if (root.usable) root.clicked()
    }
}
