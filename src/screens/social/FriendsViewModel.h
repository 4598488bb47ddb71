#pragma once

#include "screens/social/FriendsListEntryViewModel.h"
#include "stores/social/IFriendsProvider.h"
#include "ui/OwnedRows.h"

namespace Palvo {

class FriendsListPopupViewModel;
class Navigator;

// The player's friends, and the ways to find more.
class FriendsViewModel final : public ViewModel {
    Q_OBJECT
    OWNED_ROWS(FriendsListEntryViewModel, FriendsList)
    COMPUTED(bool, HasFriends)
    QUIET_PROPERTY(bool, IsKnown, false) // whether there are any
    QUIET_PROPERTY(QString, FriendSearchBarText)
public:
    FriendsViewModel(const FriendsListEntryViewModel::Needs& entries, IFriendsProvider& friends,
                     FriendsListPopupViewModel& popup, Navigator& navigator);

    void Refresh();
    Q_INVOKABLE void OnSearchFriendButtonPressed();
    Q_INVOKABLE void OnSendInviteButtonPressed();

private:
    void UpdateFriendsList(const IFriendsProvider::Friends& friends);
    void UpdateFriendListEntry(const Ref<FriendItem>& updated);

    const FriendsListEntryViewModel::Needs& _entries;
    IFriendsProvider& _friends;
    FriendsListPopupViewModel& _popup;
    Navigator& _navigator;
};

} // namespace Palvo
