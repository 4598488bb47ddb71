#pragma once

#include "core/Promise.h"
#include "core/Ref.h"
#include "engine/views/ViewModel.h"

#include <optional>
#include <string>

namespace Palvo::inline Api::inline Poco {
struct BaseInfo;
struct ProfileStats;
} // namespace Palvo::inline Api::inline Poco

namespace Palvo {

class ErrorNotices;
class GameStateSignal;
class IDialogService;
class IEmpireService;
class IEmpireServiceEntry;
class IFriendsProvider;
class IPlayerProfile;
class ITextProvider;
class Navigator;
class Travel;
enum class VisitBaseExitIntent : int32_t;
struct IApiClientPlayer;
struct VisitBaseSetupSignal;

// The public profile of any player, and what the viewer may do: visit them, part with a friend, and decide
// about members of their own empire.
class ProfileStatsViewModel final : public ViewModel {
    Q_OBJECT
    PROPERTY(QString, UserName)
    QUIET_PROPERTY(int, ProfilePicID, 0)
    QUIET_PROPERTY(bool, StatsSetup, false) // or it is known that there are none
    QUIET_PROPERTY(bool, CouldNotFindPlayer, false)
    QUIET_PROPERTY(bool, HasFailed, false) // ... though there may be such a player
    QUIET_PROPERTY(bool, IsPlayer, false)  // the viewer's own, or opened from the base itself
    QUIET_PROPERTY(bool, IsFriend, false)
    QUIET_PROPERTY(int, TotalBattles, 0)
    OWN_PROPERTY(double, WinPercentage, 0) // from 0 to 1
    COMPUTED(QString, FriendlyWinPercentage)
    QUIET_PROPERTY(int, TotalCrowns, 0)
    QUIET_PROPERTY(bool, ShowInviteButton, false)
    QUIET_PROPERTY(bool, ShowKickButton, false)
    QUIET_PROPERTY(bool, ShowCancelEmpireInviteButton, false)
    QUIET_PROPERTY(bool, ShowPromotePlayerButton, false)
    QUIET_PROPERTY(bool, ShowDemotePlayerButton, false)
    COMPUTED(bool, IsBaseInfoSet) // they have a base
public:
    // From where it is opened: a visit of the player's base leads back there.
    enum class ExitIntent {
        UserProfile = 0,
        Leaderboards = 1,
        VisitBase = 2,
        FriendRequest = 3,
        FriendsList = 4,
        SearchPlayer = 5,
        EmpireView = 6,
        EmpireDetailsView = 7,
        BattleStarShipments = 8
    };
    struct Needs {
        IApiClientPlayer& Api;
        IFriendsProvider& Friends;
        IPlayerProfile& Profile;
        IEmpireService& Empires;
        ITextProvider& Texts;
        IDialogService& Dialogs;
        ErrorNotices& Notices;
        GameStateSignal& GameState;
        VisitBaseSetupSignal& Visit;
        Palvo::Navigator& Navigator;
        Palvo::Travel& Travel;
    };
    explicit ProfileStatsViewModel(const Needs& needs) : _needs(needs) {}

    // Shows a player's profile in the module that is on. An inbox entry that leads here names itself.
    void SetupAndActivateViewModel(const std::string& userName, ExitIntent exitIntent, int avatarId,
                                   const std::string& notificationId = {});
    // The player is back from the base of a member, on the map: all is as it was before the visit.
    void Return(const std::string& userName, int avatarId);
    // ... or in the city, which opens the screen.
    void Setup(const std::string& userName, ExitIntent exitIntent, int avatarId,
               const std::string& notificationId = {});

    Q_INVOKABLE void OnRemoveFriendPressed();
    Q_INVOKABLE void OnVisitBasePressed();
    Q_INVOKABLE void OnExitButtonPressed();
    Q_INVOKABLE void OnRetryButtonPressed();
    Q_INVOKABLE void OnInviteButtonPush();
    Q_INVOKABLE void OnKickButtonPush();
    Q_INVOKABLE void OnPromoteButtonPressed();
    Q_INVOKABLE void OnDemoteButtonPressed();

private:
    void FindOutWhoItIs();
    void SetupStats();
    void Show(const ProfileStats& stats);
    void SetUpShowEmpireActionButtons(const std::string& theirEmpire);
    void ShowMemberActions(IEmpireServiceEntry& empire);
    // Resolved when the player agrees; then the profile has been left.
    Promise<> Confirm(const std::string& key, const std::string& title, const std::string& text);
    // What went wrong: the server's reason, or these words if there are none for it.
    void Tell(const Promise<>& command,
              const std::string& otherwise = "This could not be saved. Please try again.");
    std::optional<VisitBaseExitIntent> EndOfVisit() const;

    const Needs _needs;
    Scope _shown; // whose profile it is: what arrives for another one changes nothing here
    ExitIntent _exitIntent{};
    std::string _page; // from which it was opened, other than from a visit
    std::string _notificationId;
    std::string _friendId;
    Ref<BaseInfo> _base;
    Ref<IEmpireServiceEntry> _empire; // the viewer's
};

} // namespace Palvo
