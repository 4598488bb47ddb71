import QtQuick

// Taps where the player is to tap: on the ground of the base, or on the first recruit of the list.
View {
    id: view

    readonly property int axeman: 11
    property real fall: 0 // below its place
    property Item card: null // of the axeman
    property point cardAt
    readonly property real unit: Math.min(1, height / 960)
    // On free ground, and above what is said about it.
    readonly property point ground: Qt.point(width / 2 + 75 * unit, Math.min(height / 2 + 145 * unit, height * 0.75 - 40 - 72 * unit))
    readonly property point spot: vm.ShouldPointAtAxeman ? cardAt : ground

    function findCard(item) {
        if (!item.visible) return null;
        if (item.recruitType === axeman) return item;
        for (const child of Array.from(item.children)) {
            const found = findCard(child);
            if (found) return found;
        }
        return null;
    }

    enabled: false
    exit: leaving
    onIsShownChanged: if (isShown) fall = 0

    Icon {
        id: hand

        name: "pointing-hand"
        width: view.vm.ShouldPointAtAxeman ? 72 : 72 * view.unit
        height: width
        visible: !view.vm.ShouldPointAtAxeman || view.card !== null
        x: view.spot.x
        y: view.spot.y + view.fall

        SequentialAnimation on scale {
            running: view.isShown
            loops: Animation.Infinite
            NumberAnimation { from: 1; to: 0.85; duration: Theme.slow }
            NumberAnimation { from: 0.85; to: 1; duration: Theme.slow }
        }
    }
    FrameAnimation { // the list may scroll
        running: view.isShown && view.vm.ShouldPointAtAxeman
        onTriggered: {
            if (!view.card || !view.card.visible) view.card = view.findCard(view.Window.contentItem);
            // From below: the name and the price stay free.
            if (view.card) view.cardAt = view.mapFromItem(view.card, view.card.width * 0.45, view.card.height - 11);
        }
    }
    NumberAnimation { id: leaving; target: view; property: "fall"; to: view.height; duration: Theme.slow; easing.type: Easing.InCubic }
    Connections {
        target: view.vm
        function onTriggerNonBlockingMenuExitTrigger() { leaving.restart(); }
    }
}
