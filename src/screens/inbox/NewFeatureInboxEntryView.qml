import QtQuick

InboxRow {
    id: row

    by: "NewFeatureTypeEnumToInboxSpriteAdapter"
    value: vm.NewFeatureType
    icon: "newspaper"
    title: vm.EventName
    text: vm.EventMessage
    details: GameText {
        visible: !end.isOver && Adapters.NewFeatureTypeEnumToShouldShowEndBool(row.vm.NewFeatureType)
        strong: true
        font.pixelSize: 15
        text: Texts.of("Shop.EndsIn", [end.text], "Ends in {0}")

        Countdown { id: end; vm: row.vm; running: parent.visible }
    }

    InboxRow.Action {
        visible: row.vm.HasCallToAction
        tint: Theme.map
        text: Texts.of("Inbox.NewFeatureInboxEntry.CallToActionButton." + row.vm.CallToActionType, [], "Show")
        onClicked: row.vm.OnCallToActionButtonClicked()
    }
}
