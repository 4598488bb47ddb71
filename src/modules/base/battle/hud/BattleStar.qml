import QtQuick

// A place for a star. It pops when the star comes.
Item {
    id: root

    property bool lit: false

    implicitWidth: 40
    implicitHeight: width

    Medal {
        id: face

        anchors.fill: parent
        icon: "round-star"
        tint: root.lit ? Theme.gold : Theme.bar
        border.color: root.lit ? Theme.paper : "#66ffffff"
        border.width: root.lit ? Math.max(3, width / 16) : 1
        opacity: root.lit ? 1 : 0.8
    }
    onLitChanged: if (lit) pop.restart()
    SequentialAnimation {
        id: pop

        NumberAnimation { target: face; property: "scale"; from: 1.6; to: 0.9; duration: Theme.calm; easing.type: Easing.InQuad }
        NumberAnimation { target: face; property: "scale"; to: 1; duration: Theme.quick }
    }
}
