import QtQuick

// Fades what scrolls where it goes on below. It lies over the lower edge of its view.
Rectangle {
    id: root

    required property Flickable of

    parent: of
    z: 10
    y: parent.height - height
    width: parent.width
    height: 34
    opacity: Math.max(0, Math.min(1, (of.contentHeight + of.originY - of.contentY - of.height) / height))
    visible: opacity > 0
    gradient: Gradient {
        GradientStop { position: 0; color: "#00fff6e0" }
        GradientStop { position: 1; color: Theme.paper }
    }
}
