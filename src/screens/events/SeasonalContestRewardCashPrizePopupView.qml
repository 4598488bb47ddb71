import QtQuick

View {
    id: view

    Popup {
        title: Adapters.IntToOrdinalString(view.vm.Placed) + " place!"
        icon: "trophy"
        tint: Theme.gold
        onClosed: view.vm.OnCloseButtonPressed()

        RewardCard {
            anchors.horizontalCenter: parent.horizontalCenter
            by: "ItemToResourceSprite"
            value: view.vm.RewardItemType
            icon: "cash"
            amount: "$" + view.vm.RewardCount
            text: "Your prize"
        }
        GameText {
            width: parent.width
            horizontalAlignment: Text.AlignHCenter
            text: "Write to us with this code, and the prize is yours."
        }
        Rectangle {
            width: parent.width
            height: 52
            radius: 14
            color: Theme.paperShade

            Title {
                anchors.centerIn: parent
                width: parent.width - 20
                horizontalAlignment: Text.AlignHCenter
                fontSizeMode: Text.HorizontalFit
                minimumPixelSize: 12
                text: view.vm.PrizeCode
            }
        }
        SlabButton {
            width: parent.width
            wide: true
            icon: "envelope"
            text: "Send the letter"
            onClicked: view.vm.OnSendEmailButtonPressed()
        }
    }
}
