import QtQuick

// The time until something ends, and whether it is over: no page goes on telling of what has ended.
//
//     Countdown { id: end; vm: view.vm; running: view.isShown; onEnded: view.vm.OnTimeIsUp() }
//     GameText { text: end.isOver ? "It is over" : "Ends in " + end.text }
ResyncTimer {
    readonly property real secondsLeft: vm ? vm[property] : 0
    readonly property bool isOver: secondsLeft <= 0
    readonly property string text: Adapters.TimeSpanToFriendlyString(Math.max(1, secondsLeft))

    signal ended // while it ran

    property: "SecondsLeft"
    onIsOverChanged: if (isOver && running) ended()
}
