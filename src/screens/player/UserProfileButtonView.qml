import QtQuick

View {
    id: view

    SafeZone {
        UserProfileButton { vm: view.vm }
    }
}
