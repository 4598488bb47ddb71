import QtQuick

// Who was found: the player, where they live, and their empire.
Rectangle {
    id: card

    required property var vm
    readonly property bool isActive: vm.IsActive

    onIsActiveChanged: {
        leaving.stop();
        opacity = 1;
    }

    width: 380
    height: 128 + (vm.ShowEmpireInfo ? 42 : 0)
    radius: Theme.radius
    color: Theme.paper
    border.color: Theme.ink
    border.width: 3
    visible: isActive
    // Only a little: it stays readable.
    scale: Math.min(1 + (vm.ScaleValue - 1) * 0.12, 1.2)

    NumberAnimation on opacity { id: leaving; running: false; to: 0; duration: 500 }
    Connections {
        target: card.vm
        function onTriggerFadeOut() { leaving.start(); }
    }
    transform: Scale {
        origin.x: card.width / 2
        origin.y: card.height / 2
        xScale: grown
        yScale: grown

        property real grown: 1
        NumberAnimation on grown { running: card.isActive; from: 0.5; to: 1; duration: Theme.slow; easing.type: Easing.OutBack }
    }

    SpriteImage {
        x: 16
        y: 18
        width: 92
        height: 92
        by: "IntToProfilePicSpriteAdapter"
        value: card.vm.OpponentAvatar
    }
    Column {
        x: 124
        y: 18
        width: parent.width - x - 16

        NameTitle {
            width: parent.width
            font.pixelSize: Theme.huge
            visible: text !== ""
            text: card.vm.OpponentName
        }
        Row {
            spacing: 6

            Medal { width: 26; height: 26; border.width: 0; icon: "position-marker"; tint: Theme.map }
            GameText {
                width: card.width - 172
                maximumLineCount: 2
                lineHeight: 0.85
                elide: Text.ElideRight
                strong: true
                text: [card.vm.CityName, card.vm.CountryName].filter(name => name).join(", ")
            }
        }
    }
    Rectangle {
        visible: card.vm.ShowEmpireInfo
        x: 16
        y: 118
        width: parent.width - 32
        height: 38
        radius: 12
        color: Theme.paperShade

        SpriteImage {
            id: flag

            x: 10
            anchors.verticalCenter: parent.verticalCenter
            width: 28
            height: 28
            by: "IntToEmpireSpritePicAdapter"
            value: card.vm.EmpireFlag
        }
        NameTitle {
            x: flag.picture ? 46 : 14
            width: parent.width - x - 10
            height: parent.height
            verticalAlignment: Text.AlignVCenter
            font.pixelSize: 18
            text: card.vm.EmpireName
        }
    }
}
