import QtQuick

// How far the points are on their way to a prize. What the player has just earned fills it once it has arrived here:
// `coming` counts what is still on its way.
Item {
    id: root

    property real progress: 0 // from 0 to 1
    property string text
    property bool canCollect: false
    property int coming: 0
    readonly property bool canClaim: _isDue && coming === 0 && !filling.running
    readonly property alias medal: star

    property real _shown: 0
    property string _told
    property bool _isDue: false

    implicitWidth: 300
    implicitHeight: 44

    function fill() {
        filling.from = _shown;
        filling.to = progress;
        filling.duration = 1000 * (Math.abs(progress - _shown) + 0.25);
        filling.restart();
    }
    function _settle() {
        _shown = progress;
        _told = text;
        _isDue = canCollect;
    }
    // All three come together, one after another.
    function _follow() {
        if (progress < _shown || !canCollect && _isDue) {
            filling.stop();
            _settle();
        } else if (coming === 0 && progress > _shown) {
            fill();
        } else if (progress === _shown) {
            _settle();
        }
    }

    Component.onCompleted: _settle()
    onProgressChanged: Qt.callLater(_follow)
    onTextChanged: Qt.callLater(_follow)
    onCanCollectChanged: Qt.callLater(_follow)
    onComingChanged: Qt.callLater(_follow)
    onVisibleChanged: if (!visible) _settle()

    NumberAnimation {
        id: filling

        target: root
        property: "_shown"
        onFinished: root._settle()
    }
    Rectangle {
        x: 18
        anchors.verticalCenter: parent.verticalCenter
        width: parent.width - x
        height: 30
        radius: 15
        color: Theme.paperShade
        border.color: Theme.ink
        border.width: 3

        Rectangle {
            x: 3
            y: 3
            width: Math.max(height, (parent.width - 6) * Math.min(1, root._shown))
            height: parent.height - 6
            radius: height / 2
            visible: root._shown > 0
            gradient: Gradient {
                GradientStop { position: 0; color: Qt.lighter(Theme.gold, 1.25) }
                GradientStop { position: 1; color: Theme.gold }
            }
        }
        Title {
            anchors.centerIn: parent
            outlined: true
            font.pixelSize: 18
            text: root._told
        }
    }
    SpriteImage {
        id: star

        anchors.verticalCenter: parent.verticalCenter
        width: 44
        height: 44
        by: "ItemToResourceSprite"
        value: "ObjectivePoint"

        SequentialAnimation on scale {
            running: filling.running
            NumberAnimation { from: 1; to: 1.25; duration: Theme.quick; easing.type: Easing.OutQuad }
            NumberAnimation { from: 1.25; to: 1; duration: Theme.calm; easing.type: Easing.InQuad }
        }
    }
}
