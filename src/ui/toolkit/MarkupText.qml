import QtQuick

// A text of the game itself, with the marks that such texts hold: <color=orange>a word</color>, <b>, <i>, and
// [image=SHEET.PICTURE]. What players wrote stands in a GameText, or in the places {0}, {1} of the text.
GameText {
    property string markup
    property var args: []
    property bool onPaper: true

    // What is too pale there becomes darker.
    readonly property var _dark: ({ yellow: "#b87a00", orange: "#d9650a" })

    function _color(name) {
        if (!onPaper || _dark[name]) return onPaper && _dark[name] || name;
        const color = Qt.color(name.startsWith("#") ? name.slice(0, 7) : name);
        return 0.3 * color.r + 0.6 * color.g + 0.1 * color.b > 0.55 ? Qt.darker(color, 1.5) : name;
    }
    function _plain(text) {
        return String(text).replace(/&/g, "&amp;").replace(/</g, "&lt;").replace(/>/g, "&gt;").replace(/\n/g, "<br>");
    }
    function _image(address) {
        const picture = Adapters.now("SpriteAddressToSprite", address);
        const size = Math.round(font.pixelSize * 1.3);
        return picture ? `<img src="${picture}" width="${size}" height="${size}" align="middle">` : "";
    }

    textFormat: Text.StyledText
    text: _plain(markup)
        .replace(/&lt;color=(#?\w+)&gt;/g, (mark, name) => '<font color="' + _color(name) + '">')
        .replace(/&lt;\/color&gt;/g, "</font>")
        .replace(/&lt;(\/?[bi])&gt;/g, "<$1>")
        .replace(/\[image=([\w.-]+)\]/g, (mark, address) => _image(address))
        .replace(/\{(\d+)\}/g, (place, index) => index < args.length ? _plain(args[index]) : place)
}
