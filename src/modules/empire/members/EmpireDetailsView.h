#pragma once

#include "core/Container.h"
#include "core/Promise.h"
#include "core/Ref.h"
#include "modules/empire/members/EmpireMemberRows.h"
#include "screens/social/IEmpireDetails.h"
#include "ui/AlertIconViewModel.h"
#include "ui/LoadingViewModel.h"
#include "ui/OwnedRows.h"

#include <functional>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

namespace Palvo::inline Api::inline Poco {
enum class EntryIntentEnum : int32_t;
}
namespace Palvo::inline Communication::inline Protobuf {
enum class ErrorTypeEnum : int32_t;
} // namespace Palvo::inline Communication::inline Protobuf

namespace Palvo {

class EmpireEditDetailsViewModel;
class ErrorNotices;
class GameStateSignal;
class IAlertIconService;
class IChannelEventService;
class IDialogService;
class IEmpireCityService;
class IEmpireService;
class IGreatHallProvider;
class ILoadingScreenService;
class IPlayerProfile;
class ITextProvider;
class ITouchScreenKeyboard;
class Navigator;
class PromiseTimerRunner;
class Travel;
struct SetEmpireCityServiceEmpireServiceEntrySignal;
struct UpdateEmpireCommandSignal;

// One empire: who belongs to it and who would like to, the way in and the way out. On the map it is any
// empire that the player has found, in the city their own.
class EmpireDetailsView final : public ViewModel, public IEmpireDetails {
    Q_OBJECT
    QUIET_PROPERTY(QString, EmpireName)
    QUIET_PROPERTY(int, TotalCrowns, 0)
    QUIET_PROPERTY(QString, Region)
    QUIET_PROPERTY(int, MinimumGreatHallLevel, 0)
    QUIET_PROPERTY(int, EmpireInviteType, 0) // EmpireInviteTypeEnum
    QUIET_PROPERTY(QString, MemberTabText)
    QUIET_PROPERTY(int, SelectedFlag, 0)
    OWN_PROPERTY(int, JoinButtonState, 5) // JoinButtonStateEnum
    COMPUTED(QString, EmpireJoinButtonText)
    COMPUTED(bool, ShowJoinButton)
    QUIET_PROPERTY(bool, CanJoin, true)    // as far as it is known without asking the server
    QUIET_PROPERTY(bool, IsSending, false) // that the player comes or goes
    QUIET_PROPERTY(bool, SetUpLoading, false)
    QUIET_PROPERTY(bool, ShowMemberListRegion, true)
    QUIET_PROPERTY(bool, ShowPendingListRegion, false)
    QUIET_PROPERTY(bool, ShowPendingTab, false)
    QUIET_PROPERTY(bool, CanEdit, false)
    QUIET_PROPERTY(bool, IsEditingEmpire, false)
    LOADED_BY(_loading)
    OWNED_ROWS(EmpireMemberCardViewModel, EmpireMemberCards)
    OWNED_ROWS(EmpireInvitedMemberEntryViewModel, EmpireInvitedMembers)
    OWNED_ROWS(EmpireRequestingMemberEntryViewModel, EmpireRequestingMembers)
    Q_PROPERTY(Palvo::AlertIconViewModel* EmpirePendingTabAlertIcon READ PendingTabAlertIcon CONSTANT)
    Q_PROPERTY(Palvo::EmpireEditDetailsViewModel* EmpireEditDetailsViewModel READ Form CONSTANT)
public:
    enum class JoinButtonStateEnum { JOIN = 0, REQUEST = 1, ACCEPT = 2, PENDING = 3, LEAVE = 4, NONE = 5 };

    struct Needs {
        IEmpireService& Empires;
        IEmpireCityService& City;
        SetEmpireCityServiceEmpireServiceEntrySignal& SetCityEmpire;
        UpdateEmpireCommandSignal& Updated;
        IChannelEventService& Channels;
        IGreatHallProvider& GreatHall;
        IPlayerProfile& Profile;
        IAlertIconService& Alerts;
        ITextProvider& Texts;
        IDialogService& Dialogs;
        ErrorNotices& Notices;
        ITouchScreenKeyboard& Keyboard;
        GameStateSignal& GameState;
        Palvo::Navigator& Navigator;
        Palvo::Travel& Travel;
        ILoadingScreenService& Loading;
        PromiseTimerRunner& Timers;
        EmpireEditDetailsViewModel& Form;
        const EmpireMemberNeeds& Members;
        Factory<AlertIconViewModel, std::vector<AlertTypeEnum>> AlertIcons;
    };
    explicit EmpireDetailsView(const Needs& needs);

    void SetUpLookedUpEmpire(const std::string& empireId) override;
    void SetEmpireInfo(const Ref<IEmpireServiceEntry>& empire);
    void RemoveEmpireInvitedByEmperor(const std::string& userName);
    void RemoveEmpireRequestingToJoin(const std::string& userName);

    void OnOpened(std::string_view previous);
    void OnClosed();
    Q_INVOKABLE void OnJoinButtonPressed();
    Q_INVOKABLE void TellWhyNotToJoin();
    Q_INVOKABLE void OnExitPressed();
    Q_INVOKABLE void OnMembersTabPressed();
    Q_INVOKABLE void OnPendingPressed();
    Q_INVOKABLE void OnEditButtonClicked();
    Q_INVOKABLE void OnEmpireEditCloseButtonClicked() { SetIsEditingEmpire(false); }

    AlertIconViewModel* PendingTabAlertIcon() const { return _pendingTabAlertIcon.get(); }
    EmpireEditDetailsViewModel* Form() const { return &_needs.Form; }

private:
    using Entry = Ref<IEmpireServiceEntry>;

    void Load(bool isRefresh);
    void Refresh();
    void OnLoadFailed(const std::exception_ptr& error);
    void Forget();
    void ShowPending();
    void DismissPendingAlerts();
    void ShowButton();
    // Resolved when the player agrees.
    Promise<> Confirm(const std::string& key, const std::string& title, const std::string& text);
    Promise<std::optional<ErrorTypeEnum>> ValidateJoiningEmpire(const Entry& empire);
    void Refuse(ErrorTypeEnum reason);
    void ShowWhetherItIsOpen();
    void ShowWhetherItIsSent();
    void Join(const Entry& empire, bool mustAsk);
    void Accept(const Entry& empire);
    void Leave(const Entry& empire);
    void AskToLeave(const Entry& empire);
    void Run(const Promise<>& command, std::function<void()> leadOn, const std::string& builtIn);
    void EnterCity(const Entry& empire);
    bool IsInCity() const;

    const Needs _needs;
    const Owned<AlertIconViewModel> _pendingTabAlertIcon;
    std::string _wanted; // the empire that the player has opened
    std::string _playerName;
    std::string _cameFrom;
    std::optional<EntryIntentEnum> _wayBack; // to the screen of the player's base that has led here
    Entry _empire;                           // as it is shown, or none
    bool _isOpen = false;
    bool _wasInCity = false;
};

} // namespace Palvo
