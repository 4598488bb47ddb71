import QtQuick

// The line that the player writes, at the foot of the window. Phones move the window up by their keyboard.
Item {
    id: view

    required property var vm

    onVisibleChanged: if (visible) field.takeFocus()
    Component.onCompleted: field.takeFocus()

    MouseArea {
        anchors.fill: parent
        onClicked: view.vm.OnLostFocus()
    }
    Rectangle {
        anchors { left: parent.left; right: parent.right; bottom: parent.bottom }
        height: field.height + 2 * Theme.gap
        color: Theme.bar

        InputField {
            id: field

            anchors { left: parent.left; right: parent.right; margins: Theme.gap; verticalCenter: parent.verticalCenter }
            text: view.vm.Text
            placeholder: view.vm.Placeholder
            maximumLength: view.vm.CharacterLimit > 0 ? view.vm.CharacterLimit : 32767
            echoMode: view.vm.IsSecure ? TextInput.Password : TextInput.Normal
            inputMethodHints: view.vm.IsAutocorrected ? Qt.ImhNone : Qt.ImhNoPredictiveText
            onEdited: text => view.vm.Text = text
            onAccepted: view.vm.OnDone()
            Keys.onEscapePressed: view.vm.OnCanceled()
        }
    }
}
