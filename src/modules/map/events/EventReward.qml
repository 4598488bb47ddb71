import QtQuick

// What an event brings, and whether the player takes part.
Row {
    id: root

    required property var event // an EventItemSubViewModel

    visible: event.RewardCount > 0 || event.IsClaimable
    spacing: 8

    Rectangle {
        visible: root.event.RewardCount > 0
        width: reward.width + 20
        height: 38
        radius: 19
        color: Theme.paper
        border.color: Theme.gold
        border.width: 2

        Row {
            id: reward

            anchors.centerIn: parent
            spacing: 5

            SpriteImage { width: 30; height: 30; by: "ItemToResourceSprite"; value: root.event.RewardType }
            Title { anchors.verticalCenter: parent.verticalCenter; font.pixelSize: 18; text: Theme.times(root.event.RewardCountText) }
        }
    }
    Row {
        visible: root.event.IsClaimable
        anchors.verticalCenter: parent.verticalCenter
        spacing: 4

        Medal { width: 26; height: 26; border.width: 0; icon: "check-mark"; tint: Theme.go }
        GameText { anchors.verticalCenter: parent.verticalCenter; strong: true; text: Texts.of("Events.Accepted") }
    }
}
