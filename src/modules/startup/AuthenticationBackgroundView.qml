import QtQuick

View {
    id: view

    WelcomeScene {
        visible: view.vm.IsActive && view.vm.IsModuleActive
        named: true
    }
}
