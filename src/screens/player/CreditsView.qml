import QtQuick

View {
    id: view

    Sheet {
        title: Texts.of("UserProfile.UserSection.CreditsButton")
        icon: "laurel-crown"
        tint: Theme.gold
        onClosed: view.vm.OnExitButtonPressed()

        // The names move up by themselves, but for a while after the player has touched them.
        Flickable {
            id: page

            property real rest: 2

            anchors.fill: parent
            clip: true
            contentHeight: names.height + (names.height > height ? height / 2 : 0)
            onDraggingChanged: rest = 2
            onVisibleChanged: {
                contentY = 0;
                rest = 2;
            }

            FrameAnimation {
                running: view.isShown && !page.moving
                onTriggered: {
                    if (page.rest > 0) page.rest -= frameTime;
                    else page.contentY = Math.max(0, Math.min(page.contentHeight - page.height, page.contentY + 75 * frameTime));
                }
            }
            ScrollFade { of: page }
            Column {
                id: names

                width: parent.width
                topPadding: Theme.margin
                bottomPadding: Theme.margin
                spacing: 26

                Repeater {
                    model: view.vm.CreditEntries

                    Column {
                        id: group

                        required property var row

                        width: names.width
                        spacing: 4

                        Title {
                            width: parent.width
                            horizontalAlignment: Text.AlignHCenter
                            wrapMode: Text.WordWrap
                            color: Theme.magic
                            font.pixelSize: 24
                            text: group.row.HeaderText
                        }
                        Repeater {
                            model: group.row.CreditEntryNames

                            GameText {
                                required property string modelData

                                width: names.width
                                horizontalAlignment: Text.AlignHCenter
                                font.pixelSize: 18
                                text: modelData
                            }
                        }
                    }
                }
            }
        }
    }
}
