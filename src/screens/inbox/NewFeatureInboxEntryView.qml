import QtQuick

InboxRow {
    id: row

    by: "NewFeatureTypeEnumToInboxSpriteAdapter"
    value: vm.NewFeatureType
    icon: "newspaper"
    title: vm.EventName
    text: vm.EventMessage

    InboxRow.Action {
        visible: row.vm.HasCallToAction
        tint: Theme.map
        text: Texts.of("Inbox.NewFeatureInboxEntry.CallToActionButton." + row.vm.CallToActionType, [], "Show")
        onClicked: row.vm.OnCallToActionButtonClicked()
    }
}
