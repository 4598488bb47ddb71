import QtQuick
import Game.Engine

// The player's name, and the line in which they write another one.
Item {
    id: root

    required property var vm

    component Small: Medal {
        signal clicked

        width: 40
        height: 40

        Touch {
            anchors.fill: parent
            anchors.margins: -2
            onTapped: parent.clicked()
        }
    }

    implicitHeight: 48

    Row {
        visible: !root.vm.UserNameConfirmCancelActive
        anchors.verticalCenter: parent.verticalCenter
        spacing: 8

        NameTitle {
            anchors.verticalCenter: parent.verticalCenter
            width: Math.min(implicitWidth, root.width - 48)
            font.pixelSize: 26
            opacity: root.vm.IsChanging ? 0.5 : 1
            text: root.vm.UserName
        }
        Small {
            visible: !root.vm.IsChanging
            icon: "pencil"
            tint: Theme.map
            onClicked: root.vm.OnUserNameEditPressed()
        }
    }
    Row {
        visible: root.vm.UserNameConfirmCancelActive
        anchors.verticalCenter: parent.verticalCenter
        spacing: 6

        onVisibleChanged: if (visible) field.takeFocus()

        AndroidBackButtonHandler {
            removeOnInvoke: false
            onBackButtonFire: root.vm.OnUserNameCancelButtonPressed()
        }
        InputField {
            id: field

            width: root.width - 96
            maximumLength: root.vm.LongestName
            inputMethodHints: Qt.ImhNoPredictiveText | Qt.ImhSensitiveData // no words, which end in a blank
            validator: RegularExpressionValidator { regularExpression: /[A-Za-z0-9]*/ }
            text: root.vm.NewUserName
            onEdited: text => root.vm.NewUserName = text
            onAccepted: root.vm.OnUserNameConfirmButtonPressed()
        }
        Small {
            anchors.verticalCenter: parent.verticalCenter
            icon: "check-mark"
            tint: Theme.go
            onClicked: root.vm.OnUserNameConfirmButtonPressed()
        }
        CloseButton {
            anchors.verticalCenter: parent.verticalCenter
            onClicked: root.vm.OnUserNameCancelButtonPressed()
        }
    }
}
