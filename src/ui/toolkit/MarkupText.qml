import QtQuick

// A text of the game itself, with the marks that such texts hold: <color=orange>a word</color>, <b> and <i>. What
// players wrote stands in a GameText.
GameText {
    property string markup

    // These are too pale on paper.
    readonly property var _onPaper: ({ yellow: "#b87a00", orange: "#d9650a" })

    textFormat: Text.StyledText
    text: markup.replace(/&/g, "&amp;").replace(/</g, "&lt;").replace(/>/g, "&gt;").replace(/\n/g, "<br>")
        .replace(/&lt;color=(#?\w+)&gt;/g, (mark, name) => '<font color="' + (_onPaper[name] || name) + '">')
        .replace(/&lt;\/color&gt;/g, "</font>")
        .replace(/&lt;(\/?[bi])&gt;/g, "<$1>")
        .replace(/ *\[image=[^\]]*\] */g, " ")
}
