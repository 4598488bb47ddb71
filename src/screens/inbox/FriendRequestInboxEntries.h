#pragma once

#include "screens/inbox/InboxEntryViewModel.h"

namespace Palvo {

// Another player asks to become a friend.
class FriendRequestInboxEntryViewModel final : public InboxEntryViewModel {
    Q_OBJECT
public:
    FriendRequestInboxEntryViewModel(const Ref<InboxItem>& item, const Needs& needs);

    Q_INVOKABLE void OnAcceptPressed() { Answer(true); }
    Q_INVOKABLE void OnRejectPressed() { Answer(false); }

private:
    void Answer(bool isAccepted);
};

// ... and has become one.
class FriendRequestAcceptedInboxEntryViewModel final : public InboxEntryViewModel {
    Q_OBJECT
public:
    FriendRequestAcceptedInboxEntryViewModel(const Ref<InboxItem>& item, const Needs& needs);

    Q_INVOKABLE void OnFriendsListPressed();
};

} // namespace Palvo
