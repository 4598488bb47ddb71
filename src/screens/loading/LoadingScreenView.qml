import QtQuick
import Game.Engine
import Game.Toolkit

View {
    id: view

    readonly property bool isInGame: vm.BackgroundArt > 0 // else it starts

    // They close over what the player leaves. Behind them lies the picture of where the way leads, which fades into
    // others that part over the land.
    CloudBanks {
        id: clouds

        anchors.fill: parent
        onParted: view.vm.ShouldShowClouds ? view.vm.CloudLoadFinished() : view.vm.MatchmakingCloudLoadFinished()
    }
    Connections {
        target: view.vm
        function onTriggerLeaving() { if (view.isInGame && !old.isHeld && curtain.away === 1) old.take(); }
        function onTriggerLoopingFinished() {
            view.vm.StartZoomFromSky();
            clouds.part();
        }
        function onTriggerStartCloudsAnimationTrigger() { clouds.part(); }
    }
    Item {
        id: cover

        // It comes at once, before the game shows what is half made, and fades away.
        readonly property bool isActive: view.vm.IsActive

        onIsActiveChanged: {
            fade.stop();
            if (!isActive) return leave();
            opacity = 1;
            if (old.isHeld) curtain.gather(true);
        }
        function leave() {
            if (old.isHeld) return; // the clouds have to close first
            if (curtain.away < 1 && !melt.running) {
                opacity = 0; // nobody has seen it
                curtain.leave();
            } else {
                fade.start();
            }
            if (view.isInGame && clouds.away === 1) clouds.part(true);
        }

        anchors.fill: parent
        visible: opacity > 0
        opacity: 0
        layer.enabled: fade.running // as one picture: what is the same below stays as it is

        NumberAnimation { id: fade; target: cover; property: "opacity"; to: 0; duration: Theme.slow }

        // Nothing below is touched while the game loads; what shines through the fade is.
        MouseArea {
            anchors.fill: parent
            enabled: cover.isActive
        }
        AndroidBackButtonHandler {
            removeOnInvoke: false
            visible: cover.isActive
        }
        Rectangle {
            anchors.fill: parent
            color: Theme.sky

            // The game starts and ends with this one.
            WelcomeScene { visible: !view.isInGame || !picture.hasCome }
            SpriteImage {
                id: picture

                property bool hasCome: false
                readonly property int art: view.vm.BackgroundArt
                onArtChanged: if (art) value = art
                onStatusChanged: if (status === Image.Ready) hasCome = true
                asynchronous: true // the clouds hide that it comes a moment later

                anchors.fill: parent
                visible: view.isInGame && Boolean(value)
                fillMode: Image.PreserveAspectCrop
                by: "LoadingScreenArtEnumToBackgroundImage"
            }
            GameTitle {
                visible: !view.isInGame
                anchors.horizontalCenter: parent.horizontalCenter
                y: parent.height * 0.055
                size: Math.min(104, parent.width / 5)
            }
        }
        Column {
            visible: cover.isActive
            width: Math.min(420, parent.width - 2 * Theme.margin)
            anchors.horizontalCenter: parent.horizontalCenter
            anchors.bottom: parent.bottom
            anchors.bottomMargin: parent.height * 0.08
            spacing: Theme.gap

            Title {
                width: parent.width
                horizontalAlignment: Text.AlignHCenter
                wrapMode: Text.WordWrap
                outlined: true
                font.pixelSize: 18
                text: view.vm.Tooltip
            }
            Rectangle {
                width: parent.width
                height: 26
                radius: 13
                color: Theme.bar
                border.color: Theme.paper
                border.width: 2

                Rectangle {
                    x: 4
                    y: 4
                    width: Math.max(height, (parent.width - 8) * view.vm.LoadingScreenPercentage / 100)
                    height: parent.height - 8
                    radius: height / 2
                    visible: view.vm.LoadingScreenPercentage > 0
                    color: Theme.gold
                }
                Title {
                    anchors.centerIn: parent
                    outlined: true
                    font.pixelSize: 14
                    text: Math.round(view.vm.LoadingScreenPercentage) + "%"
                }
            }
        }
    }
    StillPicture {
        id: old

        anchors.fill: parent
        visible: isHeld && cover.visible

        // The way leads to another screen of the same place: nothing loads.
        Timer {
            running: old.isHeld && !cover.visible
            interval: 500
            onTriggered: old.drop()
        }
    }
    CloudBanks {
        id: curtain

        anchors.fill: parent
        layer.enabled: opacity < 1 // as one picture
        onGathered: {
            old.drop();
            if (!cover.isActive) cover.leave();
        }

        // They thin out slowly over the picture, and close again if all is there meanwhile: it does not flash between
        // these clouds and the next.
        readonly property bool isEnding: view.vm.IsEnding

        onIsEndingChanged: {
            if (!isEnding || !melt.running) return;
            melt.stop();
            thicken.start();
        }
        Timer {
            running: curtain.away === 0 && curtain.opacity === 1 && cover.isActive && !curtain.isEnding
            interval: 2500 // the way to the map takes 2 s, however quick the phone is
            onTriggered: melt.start()
        }
        NumberAnimation {
            id: melt

            target: curtain
            property: "opacity"
            to: 0
            duration: 1200
            easing.type: Easing.InQuad
            onFinished: {
                curtain.leave();
                curtain.opacity = 1;
            }
        }
        NumberAnimation { id: thicken; target: curtain; property: "opacity"; to: 1; duration: Theme.slow }
    }
}
