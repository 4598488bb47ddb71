import QtQuick

InboxRow {
    icon: "scroll-unfurled"
    tint: Theme.magic
    title: Texts.of("Inbox.DefaultMessage.Welcome", [], "Welcome to your inbox!")
    text: Texts.of("Inbox.DefaultMessage.CheckYourInbox", [], "Check your inbox to receive important messages and updates about your empire!")

    details: GameText {
        opacity: 0.6
        font.pixelSize: Theme.small
        text: Texts.of("Inbox.DefaultMessage.SwipeToDismiss", [], "<<  Swipe to dismiss messages  >>")
    }
}
