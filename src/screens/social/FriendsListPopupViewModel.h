#pragma once

#include "core/Promise.h"
#include "screens/social/SearchPlayerListEntryViewModel.h"
#include "ui/AlertIconViewModel.h"
#include "ui/OwnedRows.h"

#include <vector>

namespace Palvo {

class ErrorNotices;
class IAlertIconService;
class Navigator;

// Invites people into the game, or finds those who play already.
class FriendsListPopupViewModel final : public ViewModel {
    Q_OBJECT
    QUIET_PROPERTY(int, ActiveTabIndex, 0) // 0 invite, 1 search
    OWN_PROPERTY(QString, SearchBarText)
    COMPUTED(bool, SearchButtonInteractable)
    QUIET_PROPERTY(bool, IsSearching, false)
    QUIET_PROPERTY(bool, HasSearched, false)
    COMPUTED(bool, HasResults)
    OWNED_ROWS(SearchPlayerListEntryViewModel, PlayerSearchResults)
    Q_PROPERTY(Palvo::AlertIconViewModel* InviteTabAlertIcon READ GetInviteTabAlertIcon CONSTANT)
public:
    struct Needs {
        const SearchPlayerListEntryViewModel::Needs& Entries;
        IFriendsProvider& Friends;
        IAlertIconService& Alerts;
        ErrorNotices& Notices;
        Palvo::Navigator& Navigator;
        Factory<AlertIconViewModel, std::vector<AlertTypeEnum>> AlertIcons;
    };
    explicit FriendsListPopupViewModel(const Needs& needs);

    AlertIconViewModel* GetInviteTabAlertIcon() const { return _inviteAlert.get(); }
    void Search(const QString& name);
    Q_INVOKABLE void OnInviteTabPressed();
    Q_INVOKABLE void OnSearchTabPressed() { SetActiveTabIndex(1); }
    Q_INVOKABLE void OnSearchButtonPressed();
    Q_INVOKABLE void OnSendInviteButtonPressed();
    Q_INVOKABLE void OnExitButtonPressed();

private:
    void ResetView();
    void ClearResults();
    Promise<> ShowResults(const std::vector<Ref<SearchedPlayerItem>>& found);

    const Needs _needs;
    const Owned<AlertIconViewModel> _inviteAlert;
    QString _lastSearch;
    Scope _search; // an earlier one tells nothing any more
};

} // namespace Palvo
