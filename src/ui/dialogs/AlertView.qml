import QtQuick

View {
    id: view

    enter: NumberAnimation { target: view; property: "opacity"; to: 1; duration: 0 }
    exit: NumberAnimation { target: view; property: "opacity"; to: 0; duration: Theme.calm }

    Popup {
        title: view.vm.Title
        closable: false
        onBackPressed: {
            if (view.vm.IsCancelEnabled) view.vm.OnCancelClicked();
            else if (!view.vm.ShowInputField) view.vm.OnAcceptClicked(); // or half a name would count
        }

        LongText {
            width: parent.width
            room: view.height * 0.45
            horizontalAlignment: Text.AlignHCenter
            markup: view.vm.Message
        }
        InputField {
            id: field

            readonly property string kind: view.vm.ContentType
            readonly property bool isSecret: kind === "Password" || kind === "Pin"

            visible: view.vm.ShowInputField
            width: parent.width
            placeholder: view.vm.PlaceHolderText
            text: view.vm.InputText
            maximumLength: view.vm.CharacterLimit > 0 ? view.vm.CharacterLimit : 32767
            echoMode: isSecret ? TextInput.Password : TextInput.Normal
            inputMethodHints: kind === "IntegerNumber" || kind === "Pin" ? Qt.ImhDigitsOnly
                : kind === "DecimalNumber" ? Qt.ImhFormattedNumbersOnly
                : kind === "Alphanumeric" ? Qt.ImhNoPredictiveText | Qt.ImhSensitiveData // no words, which end in a blank
                : kind === "EmailAddress" ? Qt.ImhEmailCharactersOnly
                : kind === "Standard" || isSecret ? Qt.ImhNoPredictiveText : Qt.ImhNone
            validator: RegularExpressionValidator {
                regularExpression: ({ IntegerNumber: /-?\d*/, DecimalNumber: /-?\d*[.,]?\d*/, Alphanumeric: /[A-Za-z0-9]*/, EmailAddress: /\S*/, Pin: /\d*/ })[field.kind] || /.*/
            }
            Component.onCompleted: if (view.vm.ShowInputField) takeFocus()
            onEdited: text => view.vm.InputText = text
            onAccepted: view.vm.OnAcceptClicked()
        }
        Row {
            anchors.horizontalCenter: parent.horizontalCenter
            topPadding: 4
            spacing: Theme.gap

            SlabButton {
                visible: view.vm.IsCancelEnabled
                text: view.vm.CancelButtonText
                tint: Theme.battle
                onClicked: view.vm.OnCancelClicked()
            }
            SlabButton {
                tint: view.vm.IsCancelEnabled ? Theme.map : Theme.go // who decides is not led
                text: view.vm.AcceptButtonText
                usable: view.vm.AcceptButtonInteractable
                onClicked: view.vm.OnAcceptClicked()
            }
        }
    }
}
