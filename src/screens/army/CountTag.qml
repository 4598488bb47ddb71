import QtQuick

// How many there are of what it lies on.
Rectangle {
    property int count: 0
    property string sign: "×"

    width: amount.width + 10
    height: 20
    radius: height / 2
    color: Theme.ink

    Title {
        id: amount

        anchors.centerIn: parent
        color: "white"
        font.pixelSize: Math.round(parent.height * 0.68)
        text: parent.sign + Adapters.IntToNumberString(parent.count)
    }
}
