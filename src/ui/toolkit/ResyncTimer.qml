import QtQuick

// Lets views read a property again every few seconds, for what changes with the time alone:
//
//     ResyncTimer { vm: view.vm; property: "TimeText"; seconds: 1 }
Timer {
    required property QtObject vm
    required property string property
    property real seconds: 1

    interval: seconds * 1000
    repeat: true
    triggeredOnStart: true // nothing was read while it rested
    running: true
    onTriggered: {
        if (!vm) return; // its view is on the way out
        const value = vm[property];
        if (value && value.OnPropertyChanged) value.OnPropertyChanged(); // a NotifyPromise asks anew
        else vm[property + "Changed"]();
    }
}
