import QtQuick

// The card of a troop. It turns: from 90 to 270 degrees its face is to be seen, unless it is still blank. The
// rarer the troop, the more its frame shines.
Item {
    id: root

    property int troop: 0
    property int rarity: 0 // an ItemRarityTypeEnum
    property string title
    property real turn: 0
    property bool blank: false // it has two backs
    property real glow: 0
    readonly property color tint: [Theme.stone, Theme.stone, Theme.map, Theme.magic, Theme.gold][Math.min(rarity, 4)]
    readonly property real _side: Math.cos(turn * Math.PI / 180)

    implicitWidth: 150
    implicitHeight: 1.4 * width
    transform: Rotation {
        origin.x: root.width / 2
        origin.y: root.height / 2
        axis { x: 0; y: 1; z: 0 }
        angle: root.turn
    }

    Rectangle {
        anchors.fill: parent
        anchors.margins: -10 * root.glow
        visible: root.glow > 0
        radius: edge.radius + 10 * root.glow
        color: root.tint
        opacity: 0.55
    }
    Rectangle {
        id: edge

        anchors.fill: parent
        radius: width * 0.09
        color: Theme.paper
        border.color: Theme.ink
        border.width: 2
    }
    // The back
    Rectangle {
        anchors.fill: parent
        anchors.margins: root.width * 0.045
        visible: root.blank || root._side > 0
        radius: width * 0.07
        gradient: Gradient {
            GradientStop { position: 0; color: "#8f5fe0" }
            GradientStop { position: 1; color: "#4a2c8f" }
        }

        Rectangle {
            anchors.fill: parent
            anchors.margins: root.width * 0.05
            radius: width * 0.06
            color: "transparent"
            border.color: Theme.gold
            border.width: Math.max(1, root.width * 0.016)
        }
        Rectangle {
            anchors.centerIn: parent
            width: root.width * 0.46
            height: width
            rotation: 45
            color: "#3a2270"
            border.color: Theme.gold
            border.width: Math.max(1, root.width * 0.016)
        }
        Icon {
            anchors.centerIn: parent
            name: "magic-swirl"
            width: root.width * 0.36
            height: width
        }
    }
    // The face, which reads from left to right once it has turned
    Item {
        anchors.fill: parent
        anchors.margins: root.width * 0.045
        visible: !root.blank && root._side <= 0
        transform: Scale { origin.x: root.width * 0.455; xScale: -1 }

        Rectangle {
            anchors.fill: parent
            radius: width * 0.07
            gradient: Gradient {
                GradientStop { position: 0; color: Qt.lighter(root.tint, 1.35) }
                GradientStop { position: 1; color: root.tint }
            }
        }
        SpriteImage {
            x: parent.width * 0.06
            y: x
            width: parent.width * 0.88
            height: width
            by: "TroopTypeEnumToPortraitSprite"
            value: root.troop
        }
        Rectangle {
            x: parent.width * 0.06
            y: parent.width * 0.98
            width: parent.width * 0.88
            height: parent.height - y - x
            radius: height * 0.24
            color: Theme.paper

            Title {
                anchors.fill: parent
                anchors.margins: parent.height * 0.1
                horizontalAlignment: Text.AlignHCenter
                verticalAlignment: Text.AlignVCenter
                font.pixelSize: root.width * 0.14
                fontSizeMode: Text.Fit
                minimumPixelSize: 8
                wrapMode: Text.WordWrap
                lineHeight: 0.85
                text: root.title || Texts.of("ItemTypeEnum." + root.troop)
            }
        }
    }
    // It catches less light while it is turned away.
    Rectangle {
        anchors.fill: parent
        radius: edge.radius
        color: Theme.ink
        opacity: 0.4 * (1 - Math.abs(root._side))
    }
}
