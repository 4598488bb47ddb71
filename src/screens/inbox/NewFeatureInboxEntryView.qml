import QtQuick

InboxRow {
    id: row

    by: "NewFeatureTypeEnumToInboxSpriteAdapter"
    value: vm.NewFeatureType
    icon: "newspaper"
    title: vm.EventName
    text: vm.EventMessage
    details: GameText {
        visible: row.vm.SecondsLeft > 0 && Adapters.NewFeatureTypeEnumToShouldShowEndBool(row.vm.NewFeatureType)
        strong: true
        font.pixelSize: 15
        text: Texts.of("Shop.EndsIn", [Adapters.TimeSpanToFriendlyString(row.vm.SecondsLeft)], "Ends in {0}")

        ResyncTimer { vm: row.vm; property: "SecondsLeft"; running: parent.visible }
    }

    InboxRow.Action {
        visible: row.vm.HasCallToAction
        tint: Theme.map
        text: Texts.of("Inbox.NewFeatureInboxEntry.CallToActionButton." + row.vm.CallToActionType, [], "Show")
        onClicked: row.vm.OnCallToActionButtonClicked()
    }
}
