import QtQuick

InboxRow {
    icon: "hourglass"
    tint: Theme.idle
    title: vm.MerchantName
    text: Texts.of("Inbox.MerchantEventExpired.Description", [vm.MerchantName], "All {0} prizes have been redeemed! Check back again soon to see when the event restarts!")
}
