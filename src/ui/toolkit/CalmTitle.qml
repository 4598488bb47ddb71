import QtQuick

// A label of the game itself. Many are written in capitals: here they are small ones, so that none shouts.
Title {
    property string label

    text: Theme.quiet(label)
    font.capitalization: Theme.shouts(label) ? Font.SmallCaps : Font.MixedCase
}
