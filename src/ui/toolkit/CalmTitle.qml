import QtQuick

// A label of the game itself. Many are written in capitals: here they read like all others, so that none shouts.
Title {
    property string label

    text: Theme.quiet(label)
}
