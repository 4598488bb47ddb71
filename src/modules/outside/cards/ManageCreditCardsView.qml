import QtQuick

View {
    id: view

    Sheet {
        title: Texts.of("CreditCards.Title")
        subtitle: Texts.of("CreditCards.Text")
        icon: "two-coins"
        tint: Theme.map
        share: 0.6
        onClosed: view.vm.OnExitButtonPressed()

        ScrollList {
            id: list

            anchors.fill: parent
            anchors.bottomMargin: add.height + Theme.gap
            model: view.vm.ConnectedCards
            delegate: ListRow {
                required property var row

                width: ListView.view.width
                icon: "two-coins"
                tint: Theme.map
                title: (row.CardType === 1 ? "Visa" : Texts.of("CreditCards.Card")) + " •••• " + row.LastFourDigits
                subtitle: row.CreatedAt

                CloseButton { onClicked: row.OnDeleteCardButtonPressed() }
            }
        }
        GameText {
            visible: view.vm.Notice !== ""
            anchors.centerIn: list
            text: visible ? Texts.of(view.vm.Notice) : ""
        }
        SlabButton {
            id: add

            anchors.horizontalCenter: parent.horizontalCenter
            anchors.bottom: parent.bottom
            wide: true
            text: Texts.of("CreditCards.Add")
            onClicked: view.vm.OnAddCardButtonPressed()
        }
    }
}
