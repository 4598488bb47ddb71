#pragma once

#include "api/records/social/Friends.h"
#include "core/Container.h"
#include "engine/views/ViewModel.h"

namespace Palvo {

class ErrorNotices;
class IDialogService;
class IFriendsProvider;
class ITextProvider;
class ProfileStatsViewModel;

// A player whom the search has found.
class SearchPlayerListEntryViewModel final : public ViewModel {
    Q_OBJECT
    QUIET_PROPERTY(QString, UserName)
    QUIET_PROPERTY(int, AvatarID, 0)
    QUIET_PROPERTY(bool, FriendRequestSent, false)
    QUIET_PROPERTY(bool, AddFriendButtonInteractable, true)
public:
    struct Needs {
        Lazy<ProfileStatsViewModel> Stats;
        IFriendsProvider& Friends;
        ITextProvider& Texts;
        IDialogService& Dialogs;
        ErrorNotices& Notices;
    };
    SearchPlayerListEntryViewModel(const SearchedPlayerItem& player, const Needs& needs);

    Q_INVOKABLE void OnViewProfileButtonPressed();
    Q_INVOKABLE void OnAddFriendButtonPressed();

private:
    void ShowWhetherToAsk();
    void SendRequest(const std::string& confirmation);

    const Needs& _needs;
    const std::string _playerId;
};

} // namespace Palvo
