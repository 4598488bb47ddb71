import QtQuick

View {
    MouseArea { anchors.fill: parent }
}
