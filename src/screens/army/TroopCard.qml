import QtQuick

// A troop or a spell on a card: its picture, its name, and at the foot a note or whatever else belongs to it.
Rectangle {
    id: root

    default property alias foot: foot.data
    property alias by: picture.by
    property alias value: picture.value
    property string title
    property string corner // such as the level
    property string note // at the foot, such as why it is grey
    property int count: 0
    property bool gray: false
    property bool chosen: false
    property bool hasInfo: true

    signal clicked
    signal infoClicked

    // There may be some, but not enough.
    function noRoomFor(space: int): string {
        return space > 1 ? "Needs " + space + " spaces" : "Army is full";
    }

    implicitWidth: 112
    implicitHeight: 142
    radius: 14
    color: gray ? "#ece5d6" : "white"
    border.color: chosen ? Theme.go : Theme.ink
    border.width: chosen ? 4 : 2
    scale: touch.pressed ? 0.96 : 1
    Behavior on scale { NumberAnimation { duration: Theme.quick } }

    SpriteImage {
        id: picture

        anchors.horizontalCenter: parent.horizontalCenter
        y: 6
        width: 78
        height: 78
        gray: root.gray
    }
    Touch {
        id: touch

        anchors.fill: parent
        onTapped: root.clicked()
    }
    Rectangle {
        visible: root.corner !== ""
        x: 6
        y: 6
        width: level.width + 10
        height: 20
        radius: 10
        color: root.gray ? Theme.idle : Theme.magic

        GameText {
            id: level

            anchors.centerIn: parent
            anchors.verticalCenterOffset: 1
            strong: true
            color: "white"
            font.pixelSize: 12
            text: root.corner
        }
    }
    CountTag {
        visible: root.count > 0
        anchors.right: picture.right
        anchors.bottom: picture.bottom
        height: 22
        count: root.count
    }
    Title {
        y: 84
        width: parent.width - 8
        x: 4
        horizontalAlignment: Text.AlignHCenter
        font.pixelSize: 15
        fontSizeMode: Text.HorizontalFit
        minimumPixelSize: 10
        text: root.title
    }
    Item {
        id: foot

        x: 6
        y: 104
        width: parent.width - 12
        height: parent.height - y - 6
    }
    GameText {
        anchors.fill: foot
        horizontalAlignment: Text.AlignHCenter
        verticalAlignment: Text.AlignVCenter
        strong: root.chosen
        color: root.chosen ? Theme.gain : Theme.ink
        font.pixelSize: Theme.small
        fontSizeMode: Text.HorizontalFit
        minimumPixelSize: 9
        maximumLineCount: 1
        text: root.note
    }
    InfoCorner {
        visible: root.hasInfo
        anchors.right: parent.right
        onClicked: root.infoClicked()
    }
}
