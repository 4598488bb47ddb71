import QtQuick

// Over the scene in which something arrives on the map.
View {
    id: view

    readonly property bool isSeen: isShown && parent !== null && parent.opacity > 0
    onIsSeenChanged: vm.IsSeen = isSeen

    SafeZone {
        Rectangle {
            id: ribbon

            anchors.horizontalCenter: parent.horizontalCenter
            y: Theme.margin * 3
            width: Math.min(parent.width - 2 * Theme.margin, 440)
            height: lines.height + 2 * Theme.margin
            radius: Theme.radius
            color: Theme[view.vm.Tint || "go"]
            border.color: Theme.paper
            border.width: 4

            KeepClear { anchors.fill: parent }
            NumberAnimation on scale { running: view.isShown; from: 0.6; to: 1; duration: Theme.slow; easing.type: Easing.OutBack }
            NumberAnimation on opacity { running: view.isShown; from: 0; to: 1; duration: Theme.calm }

            Column {
                id: lines

                anchors.centerIn: parent
                width: parent.width - 2 * Theme.margin

                CalmTitle {
                    width: parent.width
                    horizontalAlignment: Text.AlignHCenter
                    outlined: true
                    label: view.vm.HeaderText
                }
                CalmTitle {
                    width: parent.width
                    horizontalAlignment: Text.AlignHCenter
                    fontSizeMode: Text.HorizontalFit
                    outlined: true
                    font.pixelSize: 38
                    label: view.vm.CallingCardText
                }
                GameText {
                    width: parent.width
                    visible: view.vm.ShouldShowLocation && text !== ""
                    horizontalAlignment: Text.AlignHCenter
                    color: "white"
                    style: Text.Outline
                    styleColor: Theme.ink
                    strong: true
                    text: [view.vm.BaseCityName, view.vm.BaseSecondaryLocationName].filter(name => name).join(", ")
                }
            }
        }
        SlabButton {
            visible: view.vm.ShouldShowEndOfCutsceneButton
            anchors.horizontalCenter: parent.horizontalCenter
            anchors.bottom: parent.bottom
            anchors.bottomMargin: Theme.margin * 3
            text: Texts.of("Continue")
            onClicked: view.vm.OnClickFinished()
        }
    }
}
