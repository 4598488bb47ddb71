import QtQuick
import Game.Toolkit as Toolkit

// Where the player taps: the click makes its sound. It may rest after each click, and repeat while it is held.
MouseArea {
    id: root

    property string sound: "SoundsEffects.DefaultButtonSound" // silent if empty
    property alias cooldown: hold.cooldown // seconds in which further clicks do nothing
    readonly property alias cooling: hold.cooling
    property bool wary: false // of the second of two taps, of which the first meant something else
    property alias holdSteps: hold.steps // see HoldButton.h

    signal tapped
    signal pressing // once a frame while it is pressed

    preventStealing: holdSteps.length > 0 // a list does not scroll away with a finger that holds
    onPressed: hold.press()
    onCanceled: hold.release()
    onReleased: if (!containsMouse) hold.release() // beside it, which is no click
    onClicked: {
        if (hold.release() && Toolkit.LastTap.means(root, wary)) root._tap();
    }

    function _tap() {
        if (cooling) return;
        hold.rest();
        Sounds.play(sound, 0.075);
        tapped();
    }

    Toolkit.HoldButton {
        id: hold
        onFired: root._tap()
        onPressing: root.pressing()
    }
}
