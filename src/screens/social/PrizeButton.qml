import QtQuick

SlabButton {
    width: 64
    height: 46
    wide: true
    icon: "trophy"
    tint: Theme.build
}
