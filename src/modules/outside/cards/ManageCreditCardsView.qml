import QtQuick

View {
    id: view

    Sheet {
        title: Texts.of("CreditCards.Title")
        subtitle: Texts.of("CreditCards.Text")
        icon: "two-coins"
        tint: Theme.map
        onClosed: view.vm.OnExitButtonPressed()
        footer: SlabButton {
            anchors.horizontalCenter: parent.horizontalCenter
            wide: true
            text: Texts.of("CreditCards.Add")
            onClicked: view.vm.OnAddCardButtonPressed()
        }

        ScrollList {
            id: list

            anchors.fill: parent
            model: view.vm.ConnectedCards
            delegate: ListRow {
                required property var row

                width: ListView.view.width
                icon: "two-coins"
                tint: Theme.map
                title: (row.CardType === "Visa" ? "Visa" : Texts.of("CreditCards.Card")) + " •••• " + row.LastFourDigits
                subtitle: row.CreatedAt

                CloseButton { onClicked: row.OnDeleteCardButtonPressed() }
            }
        }
        GameText {
            visible: view.vm.Notice !== ""
            anchors.centerIn: list
            text: visible ? Texts.of(view.vm.Notice) : ""
        }
    }
}
