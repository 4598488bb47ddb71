import QtQuick

// The time until something ends, and whether it is over: no page goes on telling of what has ended. What else
// happens then is a matter of the view model.
//
//     Countdown { id: end; vm: view.vm; running: view.isShown }
//     GameText { text: end.isOver ? "It is over" : "Ends in " + end.text }
ResyncTimer {
    readonly property real secondsLeft: vm ? vm[property] : 0
    readonly property bool isOver: secondsLeft <= 0
    readonly property string text: Adapters.TimeSpanToFriendlyString(Math.max(1, secondsLeft)).replace(/ /g, "\u00a0") // on one line

    property: "SecondsLeft"
}
