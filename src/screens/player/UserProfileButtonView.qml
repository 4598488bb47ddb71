import QtQuick

View {
    id: view

    SafeArea {
        UserProfileButton { vm: view.vm }
    }
}
