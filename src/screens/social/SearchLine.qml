import QtQuick

// Where the player writes whom they look for.
Row {
    id: root

    property alias text: field.text
    property alias placeholder: field.placeholder
    property bool usable: true

    signal edited(string text)
    signal searched

    spacing: 8
    onSearched: Qt.inputMethod.hide() // what is found lies under the keyboard

    InputField {
        id: field

        width: parent.width - find.width - parent.spacing
        maximumLength: 32
        placeholder: Texts.of("FriendsList.Popup.SearchTab.SearchPlaceholder")
        onEdited: text => root.edited(text)
        onAccepted: root.searched()
    }
    SlabButton {
        id: find

        width: 64
        height: 52
        wide: true
        icon: "magnifying-glass"
        tint: Theme.map
        usable: root.usable
        onClicked: root.searched()
    }
}
