#include "screens/inbox/FriendRequestInboxEntries.h"

#include "api/records/inbox/Inbox.h"
#include "core/Log.h"
#include "foundation/AttributionEvents.h"
#include "foundation/contracts/IDialogService.h"
#include "screens/inbox/InboxViewModel.h"
#include "screens/player/UserProfileViewModel.h"
#include "stores/social/IFriendsProvider.h"
#include "ui/ErrorNotices.h"

namespace Palvo {

FriendRequestInboxEntryViewModel::FriendRequestInboxEntryViewModel(const Ref<InboxItem>& item,
                                                                   const Needs& needs)
    : InboxEntryViewModel(item, needs) {
    SetUserName(QString::fromStdString(item->FriendRequestData->PlayerUserName));
    SetAvatarID(int(item->FriendRequestData->PlayerAvatar));
    SetNotifiedAt(item->FriendRequestData->RequestSentAt);
}

void FriendRequestInboxEntryViewModel::Answer(bool isAccepted) {
    const std::string answer = isAccepted ? "Accept" : "Reject";
    const std::string key = "Inbox.FriendRequest." + answer;
    const std::string name = PlainAmongMarks(GetUserName().toStdString());
    const std::string builtIn = isAccepted ? "Accepting " + name +
                                                 " as a friend will allow for you to view each other's bases "
                                                 "and home cities."
                                           : "Reject friend request from " + name + "?";
    const std::vector<std::string> texts{answer + " Friend Request?", builtIn, answer, "Cancel"};
    AttributionEvents::Log("Inbox.FriendRequest." + answer);
    _needs.Texts
        .GetText(std::vector<TextWithArgs>{
            {key + "Confirmation.Title"}, {key + "Confirmation.Text", {name}}, {key}, {"Cancel"}})
        .Catch(this, [texts](const std::exception&) { return texts; })
        .Then(this,
              [this](const std::vector<std::string>& shown) {
                  return _needs.Dialogs.DisplayAlert(shown[0], shown[1], shown[2], shown[3], false);
              })
        .Then(this, [this, isAccepted](bool isConfirmed) {
            if (!isConfirmed) return;
            _needs.List->Remove(*this, [&needs = _needs, item = InboxEntryItem(), isAccepted] {
                return needs.Friends.HandleFriendRequest(item, isAccepted);
            });
        });
}

FriendRequestAcceptedInboxEntryViewModel::FriendRequestAcceptedInboxEntryViewModel(const Ref<InboxItem>& item,
                                                                                   const Needs& needs)
    : InboxEntryViewModel(item, needs) {
    SetUserName(QString::fromStdString(item->FriendRequestData->PlayerUserName));
    SetAvatarID(int(item->FriendRequestData->PlayerAvatar));
    SetNotifiedAt(item->FriendRequestData->RequestAcceptedAt);
}

void FriendRequestAcceptedInboxEntryViewModel::OnFriendsListPressed() {
    _needs.Profile->OnFriendsTabPressed();
}

} // namespace Palvo

#include "moc_FriendRequestInboxEntries.cpp"
