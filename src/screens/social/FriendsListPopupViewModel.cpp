#include "screens/social/FriendsListPopupViewModel.h"

#include "core/Log.h"
#include "foundation/AttributionEvents.h"
#include "protocol/enumerations/Notifications.h"
#include "screens/Navigator.h"
#include "stores/inbox/IAlertIconService.h"
#include "stores/social/IFriendsProvider.h"
#include "ui/ErrorNotices.h"

#include <set>

namespace Palvo {

FriendsListPopupViewModel::FriendsListPopupViewModel(const Needs& needs)
    : _needs(needs), _inviteAlert(needs.AlertIcons.Create({AlertTypeEnum::ReferralRewardNewFeature})) {
    // Perhaps somebody has been asked to be a friend after all.
    CommandNews::Instance().DoneAfterAll.Subscribe(this, [this] {
        if (_lastSearch.isEmpty()) return;
        _needs.Friends.SearchForPlayer(_lastSearch.toStdString())
            .Then(
                &_search, [this](const std::vector<Ref<SearchedPlayerItem>>& found) { ShowResults(found); },
                [](const std::exception&) {});
    });
}

void FriendsListPopupViewModel::SetSearchBarText(QString const& text) {
    if (text == _valueSearchBarText) return;
    _valueSearchBarText = text;
    OnPropertyChanged("SearchBarText");
    OnPropertyChanged("SearchButtonInteractable");
}

bool FriendsListPopupViewModel::GetSearchButtonInteractable() const {
    return !GetSearchBarText().trimmed().isEmpty();
}

bool FriendsListPopupViewModel::GetHasResults() const { return _rowsPlayerSearchResults.Count() > 0; }

void FriendsListPopupViewModel::OnInviteTabPressed() {
    if (GetActiveTabIndex() != 0) AttributionEvents::Log("Friends.InviteTab");
    SetActiveTabIndex(0);
    if (_inviteAlert->GetIsActive()) _needs.Alerts.DismissAlertIcons(_inviteAlert->AlertTypes());
}

void FriendsListPopupViewModel::Search(const QString& name) {
    OnSearchTabPressed();
    SetSearchBarText(name);
    OnSearchButtonPressed();
}

void FriendsListPopupViewModel::OnSearchButtonPressed() {
    const QString name = GetSearchBarText().trimmed(); // keyboards add a blank to a word
    if (!GetSearchButtonInteractable() || name.compare(_lastSearch, Qt::CaseInsensitive) == 0) return;
    ClearResults();
    _lastSearch = name;
    SetIsSearching(true);
    _needs.Friends.SearchForPlayer(name.toStdString())
        .Then(
            &_search,
            [this](const std::vector<Ref<SearchedPlayerItem>>& found) {
                AttributionEvents::Log("Friends.Search");
                return ShowResults(found);
            },
            [this](const std::exception& error) {
                _lastSearch.clear(); // the player may try again
                _needs.Notices.Show("CouldNotSearch", "The search found no way. Please try again.");
                Log::Exception(error, "FriendsListPopopViewModel.OnSearchButtonPressed");
            })
        .Then(&_search, [this] { SetIsSearching(false); });
}

// Friends need not be found.
Promise<> FriendsListPopupViewModel::ShowResults(const std::vector<Ref<SearchedPlayerItem>>& found) {
    return _needs.Friends.GetFriends().Then(
        &_search, [this, found](const IFriendsProvider::Friends& friends) {
            std::set<std::string> known;
            for (const Ref<FriendItem>& item : friends) known.insert(item->UserName);
            OwnedRows<SearchPlayerListEntryViewModel>::List rows;
            for (const Ref<SearchedPlayerItem>& player : found)
                if (!known.contains(player->UserName))
                    rows.push_back(MakeOwned<SearchPlayerListEntryViewModel>(*player, _needs.Entries));
            PlayerSearchResults().Set(std::move(rows));
            OnPropertyChanged("HasResults");
            SetHasSearched(true);
        });
}

void FriendsListPopupViewModel::OnSendInviteButtonPressed() {
    _needs.Friends.SendReferralLink();
    AttributionEvents::Log("Friends.Invite");
}

void FriendsListPopupViewModel::OnExitButtonPressed() {
    ResetView();
    _needs.Navigator.Back("UserProfile");
}

void FriendsListPopupViewModel::ResetView() {
    ClearResults();
    SetSearchBarText("");
    SetActiveTabIndex(0);
}

void FriendsListPopupViewModel::ClearResults() {
    _search.Renew();
    _lastSearch.clear();
    PlayerSearchResults().Clear();
    OnPropertyChanged("HasResults");
    SetHasSearched(false);
    SetIsSearching(false);
}

} // namespace Palvo

#include "moc_FriendsListPopupViewModel.cpp"
