import QtQuick
import Game.Engine

// A page that stands in the game, in a frame of the game's own.
View {
    id: view

    AndroidBackButtonHandler {
        removeOnInvoke: false
        onBackButtonFire: view.vm.OnBackButtonPressed()
    }
    Scrim {}
    SafeZone {
        Panel {
            id: panel

            anchors.fill: parent
            anchors.margins: Theme.gap
            padding: 6

            Item {
                id: bar

                width: parent.width
                height: 48

                Tool {
                    id: back

                    visible: view.vm.CanGoBack
                    icon: "return-arrow"
                    onPressed: view.vm.OnBackButtonPressed()
                }
                Rectangle {
                    x: back.visible ? back.width + 4 : 4
                    width: tools.x - x - 4
                    height: 36
                    anchors.verticalCenter: parent.verticalCenter
                    radius: height / 2
                    color: "white"
                    border.color: Theme.paperShade
                    border.width: 2

                    Medal {
                        x: 5
                        anchors.verticalCenter: parent.verticalCenter
                        width: 26
                        height: 26
                        border.width: 0
                        icon: "padlock"
                        tint: Theme.go
                    }
                    GameText {
                        x: 38
                        width: parent.width - x - 12
                        height: parent.height
                        verticalAlignment: Text.AlignVCenter
                        elide: Text.ElideRight
                        maximumLineCount: 1
                        strong: true
                        text: view.vm.Host
                    }
                }
                Row {
                    id: tools

                    anchors.right: parent.right
                    height: parent.height

                    Tool { icon: "anticlockwise-rotation"; onPressed: view.vm.OnReloadButtonPressed() }
                    Tool { icon: "world"; onPressed: view.vm.OnBrowserButtonPressed() }
                    CloseButton { anchors.verticalCenter: parent.verticalCenter; onClicked: view.vm.OnCloseButtonPressed() }
                }
            }
            Rectangle {
                anchors.fill: parent
                anchors.topMargin: bar.height + 6
                radius: 14
                color: "white"
                clip: true

                Flickable {
                    id: scroller

                    anchors.fill: parent
                    anchors.margins: Theme.margin
                    contentHeight: page.height
                    boundsBehavior: Flickable.DragAndOvershootBounds
                    clip: true

                    ScrollFade { of: scroller; ground: "white" }
                    Text {
                        id: page

                        width: parent.width
                        wrapMode: Text.Wrap
                        textFormat: Text.RichText
                        color: Theme.ink
                        font.family: Theme.textFont
                        font.pixelSize: 18
                        text: view.vm.Html ? `<style>a { color: ${Theme.map} }</style>` + view.vm.Html : ""
                        onLinkActivated: link => view.vm.OnLinkPressed(link)
                    }
                }
                GameText {
                    anchors.centerIn: parent
                    width: parent.width - 2 * Theme.margin
                    horizontalAlignment: Text.AlignHCenter
                    visible: view.vm.Html === ""
                    text: Texts.of(view.vm.IsLoading ? "WebView.Loading" : "WebView.Failed")
                }
            }
        }
    }

    component Tool: Item {
        id: tool

        property alias icon: face.icon

        signal pressed

        width: visible ? Theme.touch : 0
        height: 48

        Medal { id: face; anchors.centerIn: parent; width: 36; height: 36; tint: Theme.map }
        Touch { anchors.fill: parent; onTapped: tool.pressed() }
    }
}
