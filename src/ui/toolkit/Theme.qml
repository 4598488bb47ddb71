pragma Singleton
import QtQuick

// Colours, fonts, sizes and times of every screen.
QtObject {
    readonly property color ink: "#2b2140"
    readonly property color paper: "#fff6e0"
    readonly property color paperShade: "#e8d9b8"
    readonly property color sky: "#8fd3ea"
    readonly property color bar: "#cc2b2140"

    readonly property color gold: "#f2b233"
    readonly property color wood: "#b9783f"
    readonly property color stone: "#8c95a6"
    readonly property color runes: "#8a5bd6"

    readonly property color go: "#56b85a"
    readonly property color build: "#f2a33a"
    readonly property color battle: "#e5484d"
    readonly property color map: "#3f9bd1"
    readonly property color magic: "#8a5bd6"
    readonly property color idle: "#a7a3ad"
    readonly property color refusal: "#e5383b"
    readonly property color gain: "#428e45" // words that tell of one

    readonly property string titleFont: _title.name
    readonly property string textFont: _text.name

    readonly property int small: 13
    readonly property int normal: 16
    readonly property int large: 20
    readonly property int huge: 28

    readonly property int gap: 10
    readonly property int margin: 16
    readonly property int radius: 20
    readonly property int touch: 44

    // How a button repeats while it is held, faster the longer: see HoldButton.h.
    readonly property var repeating: [
        { startTime: 0, eventFires: 1, iterationSpeed: 0.15 },
        { startTime: 1.5, eventFires: 1, iterationSpeed: 0.05 },
        { startTime: 3, eventFires: 5, iterationSpeed: 0.05 }
    ]

    readonly property int quick: 120
    readonly property int calm: 200
    readonly property int slow: 300

    // The ground of what is chosen, won or the player's own: lighter colours would be glaring ones.
    function pale(color) {
        return Qt.tint("white", Qt.alpha(color, 0.42));
    }
    // Of an item type; whatever is no resource is golden.
    function resource(itemType) {
        return ({ 0: idle, 2: wood, 3: stone, 101: runes })[itemType] || gold;
    }
    // What stands at the top of the screen, so that no price has to tell how much of it there is.
    function isResource(itemType) {
        return [1, 2, 3, 101].includes(itemType); // gold, wood, stone and runes
    }
    // Where there is little room, as short as it can be: 8.2k.
    function amount(value, isNarrow) {
        if (!isNarrow || value < 1000 || value >= 1000000) return Adapters.IntToCondensedNumberString(value);
        return (value >= 100000 ? Math.floor(value / 1000) : Math.round(value / 100) / 10) + "k";
    }
    // As all amounts are written: x5 as ×5.
    function times(text) {
        return text.replace(/\bx(?=\d)/g, "×");
    }
    // No line ends at the hyphen of a word such as speed-up.
    function whole(text) {
        return text.replace(/(\w)-(?=\w)/g, "$1-\u2060");
    }
    // In capitals, whatever its marks are.
    function shouts(text) {
        const words = text.replace(/<[^>]*>/g, "");
        return words.length > 2 && words === words.toUpperCase() && words !== words.toLowerCase();
    }
    // What the game writes in capitals, as sentences; OK is written in one way.
    function quiet(text) {
        if (!shouts(text)) return text === "Ok" ? "OK" : text;
        return text[0] + text.slice(1).toLowerCase().replace(/\. \w/g, start => start.toUpperCase());
    }
    // The same of a name: Eagle Temple, Greater Hall III.
    function named(text) {
        return shouts(text) ? text.replace(/\w\S*/g, word => /^[IVX]+$/.test(word) ? word : word[0] + word.slice(1).toLowerCase()) : text;
    }
    // Of a list that a view model has, for pages that sort it anew.
    function rowsOf(list) {
        return Array.from({ length: list.count }, (none, index) => list.at(index));
    }
    function icon(name) {
        return name ? "qrc:/icons/" + name + ".svg" : "";
    }

    readonly property FontLoader _title: FontLoader { source: "qrc:/fonts/LilitaOne.ttf" }
    readonly property FontLoader _text: FontLoader { source: "qrc:/fonts/Baloo2-SemiBold.ttf" }
    readonly property FontLoader _bold: FontLoader { source: "qrc:/fonts/Baloo2-ExtraBold.ttf" }
}
