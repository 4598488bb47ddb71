import QtQuick
import Game.Toolkit as Toolkit

// Where the player taps: the click makes its sound. It may rest after each click, and repeat while it is held.
MouseArea {
    id: root

    property string sound: "SoundsEffects.DefaultButtonSound" // silent if empty
    property real cooldown: 0 // seconds in which further clicks do nothing
    readonly property alias cooling: rest.running
    property bool wary: false // of the second of two taps, of which the first meant something else
    property alias holdSteps: hold.steps // see HoldButton.h

    signal tapped
    signal pressing // once a frame while it is pressed

    preventStealing: holdSteps.length > 0 // a list does not scroll away with a finger that holds
    onPressed: hold.press()
    onCanceled: hold.release()
    onClicked: mouse => {
        if (hold.release() && LastTap.means(root, mouse.x, mouse.y)) root._tap();
    }

    function _tap() {
        if (rest.running) return;
        if (cooldown > 0) rest.start();
        Sounds.play(sound, 0.075);
        tapped();
    }

    Timer { id: rest; interval: root.cooldown * 1000 }
    Toolkit.HoldButton { id: hold; onFired: root._tap() }
    FrameAnimation {
        running: root.pressed && root.enabled
        onTriggered: {
            hold.advance(frameTime);
            root.pressing();
        }
    }
}
