import QtQuick

Item {
    id: view

    required property var vm

    Medal {
        visible: view.vm.CharmRank > 0 && opacity > 0
        opacity: view.vm.IsFadedOut ? 0 : 1
        anchors.centerIn: parent
        width: 34
        height: 34
        icon: "magic-swirl"
        tint: Theme.magic
        Behavior on opacity { NumberAnimation { duration: Theme.slow } }

        Title {
            anchors.horizontalCenter: parent.right
            anchors.verticalCenter: parent.bottom
            outlined: true
            text: view.vm.CharmRank
        }
    }
}
