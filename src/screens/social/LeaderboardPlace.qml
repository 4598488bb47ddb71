import QtQuick

// A row of a leaderboard: the place, with a medal for the first three, who holds it, and by how much.
Rectangle {
    id: root

    required property var vm
    default property alias actions: buttons.data
    property string by: "IntToProfilePicSpriteAdapter"
    property string amount: Adapters.IntToNumberString(vm.LeaderboardValue)
    property string icon: "crown"

    property string name: vm.Username
    property int picture: vm.IconId

    readonly property var medals: ["", "#f2b233", "#aab2c0", "#cd8148"]
    property color medal: medals[vm.Rank] || Theme.paperShade

    signal clicked

    implicitWidth: 400
    implicitHeight: 66
    radius: 14
    color: vm.IsPlayer ? Theme.pale(Theme.gold) : "white"
    border.color: vm.IsPlayer ? Theme.gold : Theme.paperShade
    border.width: 2

    Touch {
        anchors.fill: parent
        onTapped: root.clicked()
    }
    Rectangle {
        id: rank

        x: 8
        anchors.verticalCenter: parent.verticalCenter
        width: 36
        height: 36
        radius: 18
        color: root.medal
        border.color: root.vm.Rank <= 3 ? Theme.ink : "transparent"
        border.width: 2

        Title {
            anchors.centerIn: parent
            outlined: root.vm.Rank <= 3
            font.pixelSize: root.vm.Rank > 99 ? 14 : 18
            text: root.vm.Rank || ""
        }
    }
    SpriteImage {
        id: face

        x: 48
        anchors.verticalCenter: parent.verticalCenter
        width: 48
        height: 48
        by: root.by
        value: root.picture
    }
    Column {
        x: 100
        width: buttons.x - x - 6
        anchors.verticalCenter: parent.verticalCenter
        spacing: -2

        NameTitle {
            width: parent.width
            font.pixelSize: 18
            text: root.name
        }
        Row {
            width: parent.width
            spacing: 4

            Medal {
                id: mark

                visible: root.icon !== ""
                anchors.verticalCenter: parent.verticalCenter
                width: 20
                height: 20
                border.width: 0
                icon: root.icon
                tint: Theme.gold
            }
            GameText {
                width: parent.width - (mark.visible ? mark.width + parent.spacing : 0)
                font.pixelSize: 15
                fontSizeMode: Text.HorizontalFit
                minimumPixelSize: 11
                maximumLineCount: 1
                strong: true
                text: root.amount
            }
        }
    }
    Row {
        id: buttons

        anchors.right: parent.right
        anchors.rightMargin: 10
        anchors.verticalCenter: parent.verticalCenter
        spacing: 8
    }
}
