import QtQuick
import Game.Engine

View {
    id: view

    readonly property var typing: vm.TextAnimator
    // On a low screen it leaves room for what is spoken of.
    readonly property real portraitWidth: Math.min(190, width * (height < 700 ? 0.28 : 0.38))

    enter: ParallelAnimation {
        NumberAnimation { target: view; property: "opacity"; from: 0; to: 1; duration: Theme.calm }
        NumberAnimation { target: slide; property: "y"; from: 60; to: 0; duration: Theme.slow; easing.type: Easing.OutCubic }
    }
    exit: SequentialAnimation {
        NumberAnimation { target: view; property: "opacity"; to: 0; duration: Theme.calm }
        ScriptAction { script: view.vm.ResetPage() }
    }

    // Comes with a sound, and leaves when somebody else is to be seen. Who listens stands in the shade.
    component Portrait: Item {
        property bool speaks
        property bool isHere
        property alias source: image.source
        property alias mirror: image.mirror
        property real _arrival: isHere ? 1 : 0

        width: view.portraitWidth
        height: width
        anchors.bottom: panel.top
        anchors.bottomMargin: -14
        transformOrigin: Item.Bottom
        visible: _arrival > 0
        z: speaks ? 1 : 0
        scale: (speaks ? 1 : 0.85) * (0.7 + 0.3 * _arrival)
        opacity: _arrival
        onIsHereChanged: if (isHere) Sounds.play("SoundsEffects.DialogCharacterSound")
        Behavior on _arrival { NumberAnimation { duration: Theme.calm; easing.type: Easing.OutBack } }
        Behavior on scale { NumberAnimation { duration: Theme.calm } }

        KeepClear { visible: parent.isHere; anchors.fill: parent }
        Rectangle {
            anchors.fill: parent
            anchors.margins: 2
            radius: width * 0.23
            color: Theme.ink
            visible: image.opacity < 1
        }
        Image {
            id: image

            anchors.fill: parent
            sourceSize.width: 400
            opacity: parent.speaks ? 1 : 0.75
            Behavior on opacity { NumberAnimation { duration: Theme.calm } }
        }
    }

    AndroidBackButtonHandler {
        visible: view.isShown && view.vm.FullScreenPress
        removeOnInvoke: false
        onBackButtonFire: view.typing.StopAnimation()
    }
    Binding { target: PointedAt; property: "speech"; value: view.isShown && view.vm.FullScreenPress ? view : null }
    MouseArea {
        anchors.fill: parent
        visible: view.vm.FullScreenPress
        onClicked: view.typing.StopAnimation()
    }
    Item {
        anchors.fill: parent
        transform: Translate { id: slide }

        Portrait {
            x: panel.x + 6
            isHere: view.isShown && view.vm.LeftCharacterActive
            source: view.vm.LeftCharacterSprite
            speaks: !view.vm.RightCharacterSpeaking
        }
        Portrait {
            x: panel.x + panel.width - width - 6
            isHere: view.isShown && view.vm.RightCharacterActive
            source: view.vm.RightCharacterSprite
            speaks: view.vm.RightCharacterSpeaking
            mirror: true
        }
        KeepClear { kind: "speaker"; visible: view.isShown; anchors.fill: panel }
        Panel {
            id: panel

            // Whoever speaks stands on the panel, and within the screen: on a low one close to its edge.
            readonly property real above: parent.height < 700 && !hasBars ? -14 : 28
            readonly property real highest: Theme.margin + (view.vm.LeftCharacterActive || view.vm.RightCharacterActive ? view.portraitWidth + above : 0)

            readonly property real lowest: parent.height - height - Theme.margin
            readonly property real wanted: highest + (1 - view.vm.Position) * (lowest - highest)
            // Who speaks of a page does not stand before its title.
            property Item page: null
            property bool hasBars: false
            readonly property bool hidesTitle: page !== null && wanted + height > page.y && wanted + Theme.margin - highest < page.y + 70
            readonly property real place: hidesTitle ? lowest : wanted
            property int looks: 0

            // Leaves free what an arrow points at.
            function clear() {
                for (const item of PointedAt.items) {
                    // A place in the world has no size, but something stands there.
                    const top = item.mapToItem(view, 0, 0).y, bottom = top + (item.height || 110) + Theme.gap;
                    const above = top - Theme.touch - height; // the arrow needs room, too
                    if (place > above && place < bottom) return above < highest ? bottom : above;
                }
                return place;
            }

            width: Math.min(parent.width - 2 * Theme.margin, 560)
            height: Math.max(96, words.height + 2 * padding)
            anchors.horizontalCenter: parent.horizontalCenter
            onClicked: if (view.vm.FullScreenPress) view.typing.StopAnimation()

            Binding on y { // whoever leaves does not make room for the next page
                when: view.isShown
                value: panel.looks, panel.clear()
                restoreMode: Binding.RestoreNone
            }
            Timer { // whoever leaves as a page comes does not make room for it, nor for its bars
                running: panel.page !== Notices.highestPage || panel.hasBars !== Notices.has("bars")
                interval: view.hasArrived ? 300 : 0
                onTriggered: {
                    panel.page = Notices.highestPage;
                    panel.hasBars = Notices.has("bars");
                }
            }
            Timer { // a button may still be on its way to its place
                running: view.isShown && PointedAt.items.length > 0
                interval: 100
                repeat: true
                onTriggered: ++panel.looks
            }

            // The panel is as high as the whole page from its first letter on.
            MarkupText {
                id: words

                width: parent.width - next.width - Theme.gap
                anchors.verticalCenter: parent.verticalCenter
                font.pixelSize: 18
                opacity: 0
                markup: view.vm.Text
            }
            MarkupText {
                visible: view.opacity === 1 // while the paper fades, one reads what shines through
                anchors.top: words.top
                width: words.width
                font.pixelSize: 18
                markup: view.typing.AnimatingString
            }
            SlabButton {
                id: next

                anchors.right: parent.right
                anchors.verticalCenter: parent.verticalCenter
                width: 56
                height: 56
                wide: true
                icon: "play-button"
                onClicked: view.typing.StopAnimation()
            }
        }
    }
}
