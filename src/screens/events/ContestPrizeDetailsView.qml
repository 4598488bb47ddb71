import QtQuick

View {
    id: view

    Popup {
        title: (Adapters.IntToOrdinalString(view.vm.LeaderboardPlacing) + " " + Texts.of("Place", [], "PLACE")).toUpperCase()
        icon: "trophy"
        tint: Theme.gold
        onClosed: view.vm.OnCloseButtonPressed()

        RewardCard {
            visible: view.vm.RewardCount !== ""
            anchors.horizontalCenter: parent.horizontalCenter
            by: "ItemToResourceSprite"
            value: view.vm.ItemType
            icon: "cash"
            amount: view.vm.RewardCount
            text: view.vm.IsPerPersonPrize ? "For each player" : "For the empire"
        }
        GameText {
            visible: view.vm.RewardCount === ""
            width: parent.width
            horizontalAlignment: Text.AlignHCenter
            text: "There is no prize for this place. Climb higher!"
        }
        SlabButton {
            visible: view.vm.ShouldShowTerms
            anchors.horizontalCenter: parent.horizontalCenter
            wide: true
            tint: Theme.map
            text: "Terms"
            onClicked: view.vm.OnTermsAndConditionsPressed()
        }
    }
}
