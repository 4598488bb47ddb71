#include "screens/social/FriendsViewModel.h"

#include "api/records/social/Friends.h"
#include "core/Log.h"
#include "foundation/AttributionEvents.h"
#include "screens/Navigator.h"
#include "screens/social/FriendsListPopupViewModel.h"

#include <algorithm>
#include <set>

namespace Palvo {

FriendsViewModel::FriendsViewModel(const FriendsListEntryViewModel::Needs& entries, IFriendsProvider& friends,
                                   FriendsListPopupViewModel& popup, Navigator& navigator)
    : _entries(entries), _friends(friends), _popup(popup), _navigator(navigator) {
    friends.OnFriendsChanged.Subscribe(this, &FriendsViewModel::UpdateFriendsList);
    friends.OnFriendItemChanged.Subscribe(this, &FriendsViewModel::UpdateFriendListEntry);
    friends.GetFriends().Then(
        this, [this](const IFriendsProvider::Friends& all) { UpdateFriendsList(all); },
        [](const std::exception& error) { Log::Exception(error, "UserProfileViewModel.SetupFriendsList"); });
}

void FriendsViewModel::Refresh() {
    _friends.Setup().Catch(this, [](const std::exception&) {}); // it goes on trying
}

bool FriendsViewModel::GetHasFriends() const { return _rowsFriendsList.Count() > 0; }

// Those who stay keep their rows, and so their places.
void FriendsViewModel::UpdateFriendsList(const IFriendsProvider::Friends& friends) {
    SetIsKnown(true);
    std::set<std::string> wanted, listed;
    for (const Ref<FriendItem>& item : friends) wanted.insert(item->ItemId);
    FriendsList().RemoveIf(
        [&](const FriendsListEntryViewModel& row) { return !wanted.contains(row.Friend()->ItemId); });
    for (const auto& row : FriendsList()) listed.insert(row->Friend()->ItemId);
    OwnedRows<FriendsListEntryViewModel>::List added;
    for (const Ref<FriendItem>& item : friends)
        if (listed.insert(item->ItemId).second)
            added.push_back(MakeOwned<FriendsListEntryViewModel>(item, _entries));
    FriendsList().Append(std::move(added));
    OnPropertyChanged("HasFriends");
}

void FriendsViewModel::UpdateFriendListEntry(const Ref<FriendItem>& updated) {
    for (const auto& row : FriendsList())
        if (row->Friend()->ItemId == updated->ItemId) return row->SetFriend(updated);
}

void FriendsViewModel::OnSearchFriendButtonPressed() {
    if (GetFriendSearchBarText().trimmed().isEmpty()) return;
    const QString name = GetFriendSearchBarText(); // it is cleared when the tab is left
    _navigator.Open("FriendsListPopup");
    _popup.Search(name);
    AttributionEvents::Log("Friends.SearchPressed");
}

void FriendsViewModel::OnSendInviteButtonPressed() {
    _friends.SendReferralLink();
    AttributionEvents::Log("Friends.Invite");
}

} // namespace Palvo

#include "moc_FriendsViewModel.cpp"
