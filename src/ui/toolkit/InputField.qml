import QtQuick

// A line that the player writes.
Rectangle {
    id: root

    property alias text: input.text
    property string placeholder
    property alias maximumLength: input.maximumLength
    property alias echoMode: input.echoMode
    property alias inputMethodHints: input.inputMethodHints
    property alias validator: input.validator
    property bool wordsOnly: false // letters, digits and blanks

    signal edited(string text)
    signal accepted

    function takeFocus() {
        input.forceActiveFocus();
    }

    implicitWidth: 300
    implicitHeight: 48
    radius: 14
    color: "white"
    border.color: input.activeFocus ? Theme.map : Theme.paperShade
    border.width: 3

    RegularExpressionValidator { id: words; regularExpression: /[\p{L}\p{N}\s]*/ }
    TextInput {
        id: input

        anchors.fill: parent
        anchors.leftMargin: 12
        anchors.rightMargin: 12
        verticalAlignment: TextInput.AlignVCenter
        clip: true
        color: Theme.ink
        selectionColor: Theme.map
        font.family: Theme.textFont
        font.pixelSize: Theme.normal
        font.weight: Font.DemiBold
        validator: root.wordsOnly ? words : null
        inputMethodHints: Qt.ImhNoPredictiveText // mostly a name, which some keyboards would correct
        onTextEdited: root.edited(text)
        onAccepted: root.accepted()
        onVisibleChanged: if (!visible) focus = false // so that the keyboard leaves with it
    }
    GameText {
        anchors.fill: input
        verticalAlignment: Text.AlignVCenter
        visible: input.text === "" && input.preeditText === ""
        opacity: 0.45
        text: root.placeholder
    }
}
