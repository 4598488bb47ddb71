import QtQuick

View {
    id: view

    WelcomeScene {
        visible: view.vm.IsActive && view.vm.IsModuleActive
        named: true

        SafeZone {
            VersionOnScreen {
                anchors.right: parent.right
                anchors.bottom: parent.bottom
                anchors.margins: 8
            }
        }
    }
}
