/*
 * Declares the view model behind a page with three tabs, along with the services and child view
 * models it is built from. The view calls the invokable handlers, while OnOpened and OnClosed mark
 * the start and end of a showing. Tab state is kept twice: ActiveTabIndex remembers the last tab
 * opened, and _open says which one is open now. The alert icons are exposed as plain pointers,
 * with ownership held separately in _alertIcons.
 */
#pragma once

#include "core/Container.h"
#include "core/Ref.h"
#include "screens/events/QuestListEntryViewModel.h"
#include "ui/AlertIconViewModel.h"
#include "ui/OwnedRows.h"

#include <vector>

namespace Palvo {

class ErrorNotices;
class FriendsViewModel;
class IAlertIconService;
class IGreatHallProvider;
class IPermissionService;
class IPlayerProfile;
class ITutorialService;
class InboxViewModel;
class Navigator;
class ProfileStatsViewModel;
class ShownObjectiveLogger;
class UserNameViewModel;
struct UserProfileEntryIntentSignal;

// The player's own page, with tabs for their quests, friends and inbox.
class UserProfileViewModel final : public ViewModel {
    Q_OBJECT
    QUIET_PROPERTY(int, AvatarID, 0)
    QUIET_PROPERTY(int, PlayerTotalCrowns, 0)
    QUIET_PROPERTY(int, CitizenCount, 0)
    QUIET_PROPERTY(int, ActiveTabIndex, 0) // the last one that was opened
    COMPUTED(bool, RewardsTabActive)
    COMPUTED(bool, FriendsTabActive)
    COMPUTED(bool, InboxTabActive)
    OWNED_ROWS(QuestListEntryViewModel, QuestList)
    QUIET_PROPERTY(bool, AreQuestsKnown, false)
    PROPERTY(Palvo::UserNameViewModel*, Name)
    PROPERTY(Palvo::FriendsViewModel*, Friends)
    PROPERTY(Palvo::InboxViewModel*, Inbox)
    PROPERTY(Palvo::AlertIconViewModel*, AvatarScreenAlertIcon)
    PROPERTY(Palvo::AlertIconViewModel*, RewardsTabAlertIcon)
    PROPERTY(Palvo::AlertIconViewModel*, FriendsTabAlertIcon)
    PROPERTY(Palvo::AlertIconViewModel*, InboxTabAlertIcon)
    PROPERTY(Palvo::AlertIconViewModel*, SendInviteButtonAlertIcon)
    PROPERTY(Palvo::AlertIconViewModel*, ExitButtonAlertIcon) // lit by tutorials only
public:
    // Apart from the icon factory these are references, so the objects behind them must outlive
    // the view model.
    struct Needs {
        UserNameViewModel& Name;
        FriendsViewModel& Friends;
        InboxViewModel& Inbox;
        ProfileStatsViewModel& Stats;
        IPlayerProfile& Profile;
        IGreatHallProvider& GreatHall;
        IQuestsProvider& Quests;
        IAlertIconService& Alerts;
        IPermissionService& Permissions;
        ITutorialService& Tutorial;
        ErrorNotices& Notices;
        ShownObjectiveLogger& ShownObjectives;
        Palvo::Navigator& Navigator;
        UserProfileEntryIntentSignal& EntryIntent;
        // Takes a list of alert types, so one icon can stand for several kinds of alert.
        Factory<AlertIconViewModel, std::vector<AlertTypeEnum>> AlertIcons;
    };
    explicit UserProfileViewModel(const Needs& needs);

    void OnOpened();
    void OnClosed();

    Q_INVOKABLE void OnRewardsTabPressed();
    Q_INVOKABLE void OnFriendsTabPressed();
    Q_INVOKABLE void OnInboxTabPressed();
    Q_INVOKABLE void OnSettingsButtonPressed();
    Q_INVOKABLE void OnCreditsButtonPressed();
    Q_INVOKABLE void OnLeaderboardsButtonPressed();
    Q_INVOKABLE void OnUserAvatarPressed();
    Q_INVOKABLE void OnViewProfileButtonPressed();
    Q_INVOKABLE void OnExitButtonPressed();

private:
    // Rewards is 0, Friends 1 and Inbox 2. None lies outside that range, so it cannot be mistaken
    // for the default ActiveTabIndex of 0.
    enum class Tab { None = -1, Rewards, Friends, Inbox };

    AlertIconViewModel* MakeAlertIcon(std::vector<AlertTypeEnum> types);
    void UpdateTab();
    void Open(Tab tab);
    bool MayLeaveRewards(); // tells the player if not
    void SetupQuestList();

    const Needs _needs;
    std::vector<Owned<AlertIconViewModel>> _alertIcons;
    // Starts at None although ActiveTabIndex starts at 0: a remembered tab is not yet an open one.
    Tab _open = Tab::None;
};

} // namespace Palvo
