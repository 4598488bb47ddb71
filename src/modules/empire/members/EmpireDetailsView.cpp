#include "modules/empire/members/EmpireDetailsView.h"

#include "api/records/base/BaseInfo.h"
#include "api/records/empire/Empire.h"
#include "core/Log.h"
#include "core/PromiseTimer.h"
#include "engine/contracts/ITouchScreenKeyboard.h"
#include "foundation/contracts/GameState.h"
#include "foundation/contracts/IChannelEventService.h"
#include "modules/empire/EmpireCitySignals.h"
#include "modules/empire/creation/EmpireEditDetailsViewModel.h"
#include "protocol/enumerations/ErrorCodes.h"
#include "protocol/enumerations/Notifications.h"
#include "screens/Navigator.h"
#include "screens/Travel.h"
#include "stores/base/IGreatHallProvider.h"
#include "stores/empire/EmpireExceptions.h"
#include "stores/empire/EmpireSignals.h"
#include "stores/empire/IEmpireCityService.h"
#include "stores/empire/IEmpireService.h"
#include "stores/empire/IEmpireServiceEntry.h"
#include "stores/inbox/IAlertIconService.h"
#include "stores/player/IPlayerProfile.h"
#include "ui/ErrorNotices.h"
#include "ui/contracts/ILoadingScreenService.h"

#include <algorithm>

namespace Palvo {
namespace {

using Rank = EmpireRankTypeEnum;
using Role = EmpireRoleTypeEnum;
using Reason = ErrorTypeEnum;

const std::string cannotJoin = "Failed to join Empire.";

const char* JoiningErrorText(Reason error) {
    switch (error) {
    case Reason::JoiningFullEmpireException:
        return "Cannot join Empire with full member Capacity";
    case Reason::JoiningEmpireWhileInAnotherEmpireException:
        return "Cannot join a second empire";
    case Reason::JoiningEmpireWhileNotAtEmpireGhRequiredException:
        return "Cannot join Empire due to Great Hall criteria!";
    default:
        return cannotJoin.c_str();
    }
}

template <class Row> void RemoveNamed(OwnedRows<Row>& rows, const std::string& userName) {
    rows.RemoveIf([&](const Row& row) { return row.GetUserName().toStdString() == userName; });
}

} // namespace

EmpireDetailsView::EmpireDetailsView(const Needs& needs)
    : _needs(needs), _pendingTabAlertIcon(needs.AlertIcons.Create({AlertTypeEnum::PendingEmpireRequests})) {
    needs.Updated.Subscribe(this, [this](const std::string& empireId) {
        if (_isOpen && _empire && _empire->EmpireId() == empireId) Load(true);
    });
    needs.Alerts.OnAlertIconActivated.Subscribe(this, [this](AlertTypeEnum type) {
        const bool isSeen = _isOpen && GetShowPendingListRegion();
        if (isSeen && type == AlertTypeEnum::PendingEmpireRequests) DismissPendingAlerts();
    });
    needs.Form.OnSaved.Subscribe(this, [this](const Entry&) {
        SetIsEditingEmpire(false);
        Refresh();
    });
    needs.Empires.Changes.OnChanged.Subscribe(this, &EmpireDetailsView::ShowWhetherItIsSent);
    CommandNews::Instance().DoneAfterAll.Subscribe(this, &EmpireDetailsView::Refresh);
}

bool EmpireDetailsView::IsInCity() const {
    return _needs.GameState.CurrentState() == GameState::EmpireCityView;
}

// Opening and closing

void EmpireDetailsView::SetUpLookedUpEmpire(const std::string& empireId) {
    const GameState module = _needs.GameState.CurrentState();
    _wayBack = {};
    if (module == GameState::BaseView)
        _wayBack =
            _needs.Navigator.IsOn("Leaderboards") ? EntryIntentEnum::Leaderboard : EntryIntentEnum::Inbox;
    _cameFrom = module == GameState::MappingView ? _needs.Navigator.CurrentScreen() : "";
    if (module != GameState::MappingView) _needs.Travel.ToMap();
    _wanted = empireId;
    _needs.Navigator.Open("EmpiresDetailView");
}

void EmpireDetailsView::OnOpened(std::string_view previous) {
    _isOpen = true;
    _wasInCity = IsInCity();
    _needs.Profile.GetDisplayName()
        .Then(this, [this](const std::string& name) { _playerName = name; })
        .Catch(this, [](const std::exception&) {});
    if (!_wasInCity && !_wanted.empty()) _needs.Channels.SubscribeEmpireChannel(_wanted);
    const bool isBack = previous == "EmpireFlagSelection" || previous == "ProfileStats";
    if (previous == "EmpireFlagSelection") return; // the form is as the player has left it
    SetIsEditingEmpire(false);
    if (!isBack) {
        Forget();
        OnMembersTabPressed();
    }
    Load(isBack && _empire);
}

void EmpireDetailsView::OnClosed() {
    _isOpen = false;
    // In the city it goes on telling what happens.
    if (!_wasInCity && !IsInCity()) _needs.Channels.StopEmpireChannel();
}

void EmpireDetailsView::Forget() {
    _empire = nullptr;
    for (const auto set : {&EmpireDetailsView::SetEmpireName, &EmpireDetailsView::SetRegion,
                           &EmpireDetailsView::SetMemberTabText})
        (this->*set)({});
    SetTotalCrowns(0);
    SetMinimumGreatHallLevel(0);
    SetEmpireInviteType(0);
    SetSelectedFlag(0);
    SetJoinButtonState(int(JoinButtonStateEnum::NONE));
    SetShowPendingTab(false);
    SetCanEdit(false);
    EmpireMemberCards().Clear();
    EmpireInvitedMembers().Clear();
    EmpireRequestingMembers().Clear();
}

void EmpireDetailsView::Load(bool isRefresh) {
    if (!_wasInCity && _wanted.empty()) return;
    SetSetUpLoading(!isRefresh);
    _loading->Run([this](Owner* latest) {
        const Promise<Entry> empire =
            _wasInCity ? _needs.City.GetEmpire() : _needs.Empires.GetEmpire(_wanted);
        return empire.Then(latest, [this](const Entry& loaded) { SetEmpireInfo(loaded); })
            .Catch(latest, [this](const std::exception_ptr& error) {
                OnLoadFailed(error);
                return Promise<>::Rejected(error);
            });
    });
}

// As the server has it now.
void EmpireDetailsView::Refresh() {
    if (!_isOpen) return;
    if (_wasInCity) _needs.SetCityEmpire.Fire(nullptr);
    Load(true);
}

void EmpireDetailsView::OnLoadFailed(const std::exception_ptr& error) {
    SetSetUpLoading(false);
    if (!_isOpen) return; // the player has gone on
    bool isGone = false;
    try {
        std::rethrow_exception(error);
    } catch (const EmpireDoesNotExistException&) {
        isGone = true;
    } catch (const std::exception&) {
        const ApiResponseException* refusal = RefusalIn(error);
        isGone = refusal && (refusal->ApiErrorType == Reason::RetrievingDeletedEmpireDetailsException ||
                             refusal->ApiErrorType == Reason::InteractingWithDeletedEmpireException);
    }
    if (!isGone) return; // the page says so if it has nothing to show
    OnExitPressed();
    _needs.Notices.Show("ErrorTypeEnum.5579", "This Empire has been deleted!");
}

void EmpireDetailsView::OnExitPressed() {
    _needs.Keyboard.CloseOpenKeyboard();
    const bool isMember = _empire && IsMember(_empire->PlayerRank());
    if (IsInCity()) return isMember ? _needs.Navigator.Home() : _needs.Travel.ToMap();
    // Whoever has asked to join looks for no other empire.
    const bool isWaiting = _empire && _empire->PlayerRank() == Rank::PendingRequest;
    if (_cameFrom == "EmpiresView" && (isMember || isWaiting)) return _needs.Navigator.Home();
    if (const auto screen = std::exchange(_wayBack, {})) return void(_needs.Travel.ToOwnBase(*screen));
    // The map forgets its way while the player visits a member's base.
    _cameFrom.empty() ? _needs.Navigator.Back() : _needs.Navigator.ReturnTo(_cameFrom);
}

// What it shows

void EmpireDetailsView::SetEmpireInfo(const Entry& empire) {
    const bool isNewRank = _empire && empire && _empire->EmpireId() == empire->EmpireId() &&
                           _empire->PlayerRank() != empire->PlayerRank();
    if (isNewRank) _needs.Empires.Setup(); // their record tells of it as well
    _empire = empire;
    SetSetUpLoading(false);
    if (!empire) return;
    SetEmpireName(QString::fromStdString(empire->Name()));
    SetTotalCrowns(empire->TotalCrowns());
    SetMinimumGreatHallLevel(int(empire->GhLevelRequired()));
    SetEmpireInviteType(int(empire->InviteType()));
    SetMemberTabText(QString("MEMBERS %1/%2").arg(empire->TotalMemberCount()).arg(empire->MemberCapacity()));
    const bool isState = empire->RegionCountry() == "USA";
    SetRegion(QString::fromStdString(isState ? empire->RegionState() : empire->RegionCountry()));
    SetSelectedFlag(int(empire->FlagId()));
    ShowButton();

    SetCanEdit(empire->MayPlayer(Role::UpdateEmpireRequirements));
    if (GetCanEdit() && !GetIsEditingEmpire()) _needs.Form.Setup(empire, nullptr);
    OwnedRows<EmpireMemberCardViewModel>::List cards;
    for (const Ref<EmpireMember>& member : empire->ActiveMembers())
        cards.push_back(MakeOwned<EmpireMemberCardViewModel>(*member, _needs.Members));
    EmpireMemberCards().Set(std::move(cards));
    ShowPending();
}

void EmpireDetailsView::ShowPending() {
    const bool showsInvited = _empire->MayPlayer(Role::HandlePendingInvites);
    const bool showsAsking = _empire->MayPlayer(Role::HandlePendingRequests);
    OwnedRows<EmpireInvitedMemberEntryViewModel>::List invited;
    OwnedRows<EmpireRequestingMemberEntryViewModel>::List asking;
    for (const Ref<EmpireMember>& member : _empire->PendingMembers()) {
        if (showsInvited && member->EmpireRank == Rank::PendingInvite)
            invited.push_back(MakeOwned<EmpireInvitedMemberEntryViewModel>(*member, _empire, _needs.Members));
        if (showsAsking && member->EmpireRank == Rank::PendingRequest)
            asking.push_back(
                MakeOwned<EmpireRequestingMemberEntryViewModel>(*member, _empire, _needs.Members));
    }
    EmpireInvitedMembers().Set(std::move(invited));
    EmpireRequestingMembers().Set(std::move(asking));
    if (IsMember(_empire->PlayerRank()) && EmpireRequestingMembers().Count() == 0) DismissPendingAlerts();
    SetShowPendingTab(showsInvited || showsAsking);
    if (!GetShowPendingTab()) OnMembersTabPressed();
}

void EmpireDetailsView::ShowButton() {
    using State = JoinButtonStateEnum;
    State state = State::NONE;
    switch (_empire->PlayerRank()) {
    case Rank::PendingInvite:
        state = State::ACCEPT;
        break;
    case Rank::PendingRequest:
        state = State::PENDING;
        break;
    case Rank::Unknown:
        if (_empire->InviteType() == EmpireInviteTypeEnum::Open) state = State::JOIN;
        if (_empire->InviteType() == EmpireInviteTypeEnum::Private) state = State::REQUEST;
        break;
    default:
        state = State::LEAVE;
    }
    SetJoinButtonState(int(state));
    ShowWhetherItIsOpen();
    ShowWhetherItIsSent();
}

// Whoever takes a request back need not wait for the answer to it.
void EmpireDetailsView::ShowWhetherItIsSent() {
    const auto state = JoinButtonStateEnum(GetJoinButtonState());
    const bool isWayOut = state == JoinButtonStateEnum::PENDING || state == JoinButtonStateEnum::LEAVE;
    SetIsSending(_empire && _needs.Empires.Changes.Has(isWayOut ? _playerName : _empire->EmpireId()));
}

void EmpireDetailsView::ShowWhetherItIsOpen() {
    SetCanJoin(true);
    if (_empire->PlayerRank() != Rank::Unknown) return;
    ValidateJoiningEmpire(_empire)
        .Then(this,
              [this, empire = _empire](const std::optional<Reason>& reason) {
                  if (empire == _empire) SetCanJoin(!reason);
              })
        .Catch(this, [](const std::exception&) {}); // the server will tell
}

void EmpireDetailsView::SetJoinButtonState(int const& state) {
    _valueJoinButtonState = state;
    OnPropertyChanged("EmpireJoinButtonText");
    OnPropertyChanged("ShowJoinButton");
}

QString EmpireDetailsView::GetEmpireJoinButtonText() const {
    static const QStringList texts = {"Join", "Request", "Accept", "Pending", "Leave"};
    return texts.value(GetJoinButtonState(), "None");
}

bool EmpireDetailsView::GetShowJoinButton() const {
    return GetJoinButtonState() != int(JoinButtonStateEnum::NONE);
}

void EmpireDetailsView::OnMembersTabPressed() {
    SetShowMemberListRegion(true);
    SetShowPendingListRegion(false);
}

void EmpireDetailsView::OnPendingPressed() {
    if (!GetShowPendingTab()) return;
    DismissPendingAlerts();
    SetShowPendingListRegion(true);
    SetShowMemberListRegion(false);
}

void EmpireDetailsView::DismissPendingAlerts() {
    _needs.Alerts.DismissAlertIcons({AlertTypeEnum::PendingEmpireRequests});
}

void EmpireDetailsView::OnEditButtonClicked() {
    if (GetCanEdit()) SetIsEditingEmpire(true);
}

void EmpireDetailsView::RemoveEmpireInvitedByEmperor(const std::string& userName) {
    RemoveNamed(EmpireInvitedMembers(), userName);
}

void EmpireDetailsView::RemoveEmpireRequestingToJoin(const std::string& userName) {
    RemoveNamed(EmpireRequestingMembers(), userName);
}

// The way in and the way out. Each command is about the empire that the player has seen when they decided.

void EmpireDetailsView::OnJoinButtonPressed() {
    if (!_empire || GetSetUpLoading() || GetIsSending()) return;
    switch (JoinButtonStateEnum(GetJoinButtonState())) {
    case JoinButtonStateEnum::JOIN:
        return Join(_empire, false);
    case JoinButtonStateEnum::REQUEST:
        return Join(_empire, true);
    case JoinButtonStateEnum::ACCEPT:
        return Accept(_empire);
    case JoinButtonStateEnum::PENDING:
        Confirm("Empire.CancelInvite", "Cancel Empire Request", "Cancel the request to join this Empire?")
            .Then(this, [this, empire = _empire] { Leave(empire); });
        return;
    case JoinButtonStateEnum::LEAVE:
        return AskToLeave(_empire);
    case JoinButtonStateEnum::NONE:
        return;
    }
}

Promise<> EmpireDetailsView::Confirm(const std::string& key, const std::string& title,
                                     const std::string& text) {
    const Promise<> agreed;
    GetTextsOr(_needs.Texts, this, {key + "Title", key + "Text"}, {title, text})
        .Then(this,
              [this](const std::vector<std::string>& texts) {
                  return _needs.Dialogs.DisplayAlert(texts[0], texts[1], true, false);
              })
        .Then(this, [agreed](bool isAgreed) {
            if (isAgreed) agreed.Resolve();
        });
    return agreed;
}

// Leads on whoever has waited for the command. Otherwise the screen shows what the server has made of it, and
// says why it was refused.
void EmpireDetailsView::Run(const Promise<>& command, std::function<void()> leadOn,
                            const std::string& builtIn) {
    command.Then(
        this,
        [this, leadOn = std::move(leadOn), here = _needs.Navigator.Here()] {
            here.IsLeft() ? Refresh() : leadOn();
        },
        [this, builtIn](const std::exception_ptr& error) {
            Log::Trace(MessageOf(error), "EmpireDetailsView command failed");
            _needs.Notices.ShowReason(error, builtIn);
            Refresh();
        });
}

void EmpireDetailsView::TellWhyNotToJoin() {
    if (!_empire || GetSetUpLoading() || GetIsSending()) return;
    ValidateJoiningEmpire(_empire).Then(this, [this](const std::optional<Reason>& reason) {
        if (reason) Refuse(*reason);
    });
}

void EmpireDetailsView::Refuse(Reason reason) {
    _needs.Notices.Show("ErrorTypeEnum." + std::to_string(int32_t(reason)), JoiningErrorText(reason));
}

void EmpireDetailsView::Join(const Entry& empire, bool mustAsk) {
    const Promise<> agreed =
        mustAsk ? Confirm("Empire.RequestJoin", "Requesting to Join", "Request to join this Empire?")
                : Confirm("Empire.JoinConfirmation", "Joining Empire",
                          "Are you sure you would like to join this Empire?");
    agreed.Then(this, [this, empire] { return ValidateJoiningEmpire(empire); })
        .Then(this, [this, empire](const std::optional<Reason>& reason) {
            if (reason) return Refuse(*reason);
            const auto onJoined = [this, empire] {
                // An empire may have changed its rules meanwhile: some keep newcomers waiting.
                if (IsMember(empire->PlayerRank())) return EnterCity(empire);
                if (_empire == empire) SetEmpireInfo(empire);
            };
            Run(empire->RequestToJoin(), onJoined, cannotJoin);
        });
}

void EmpireDetailsView::Accept(const Entry& empire) {
    Confirm("Empire.AcceptConfirmation", "Accepting Invite", "Accept the invite to join this Empire?")
        .Then(this, [this, empire] {
            Run(
                empire->AcceptInvite(), [this, empire] { EnterCity(empire); }, cannotJoin);
        });
}

// What keeps the player out, as far as it is known without asking the server.
Promise<std::optional<ErrorTypeEnum>> EmpireDetailsView::ValidateJoiningEmpire(const Entry& empire) {
    using Verdict = std::optional<Reason>;
    return _needs.Empires.IsPlayerInEmpire().Then(this, [this, empire](bool isInEmpire) {
        if (isInEmpire) return Promise<Verdict>::Resolved(Reason::JoiningEmpireWhileInAnotherEmpireException);
        return _needs.GreatHall.GetGreatHallLevel().Then(this, [this, empire](uint32_t level) {
            return _needs.Empires.GetEmpireGhLevelRequired().Then(this, [empire, level](uint32_t required) {
                if (level < std::max(required, empire->GhLevelRequired()))
                    return Verdict(Reason::JoiningEmpireWhileNotAtEmpireGhRequiredException);
                const bool isFull = empire->TotalMemberCount() >= empire->MemberCapacity();
                return isFull ? Verdict(Reason::JoiningFullEmpireException) : Verdict();
            });
        });
    });
}

void EmpireDetailsView::EnterCity(const Entry& empire) {
    if (IsInCity()) return _needs.Navigator.Home();
    _needs.SetCityEmpire.Fire(empire);
    _needs.Travel.ToCity();
}

void EmpireDetailsView::AskToLeave(const Entry& empire) {
    if (empire->PlayerRank() != Rank::Emperor) {
        Confirm("Empire.Leave", "Leave Empire", "Are you sure you would like to leave this Empire?")
            .Then(this, [this, empire] { Leave(empire); });
        return;
    }
    const auto& members = empire->ActiveMembers();
    const bool isAlone = members.size() < 2;
    const bool hasSenator =
        std::ranges::any_of(members, [](const auto& member) { return member->EmpireRank == Rank::King; });
    const bool mayLeave = isAlone || hasSenator;
    std::vector<std::string> keys = {mayLeave ? "Empire.LeaveEmperorTitle" : "Empire.LeaveEmperorRejectTitle",
                                     isAlone      ? "Empire.LeaveEmperorText"
                                     : hasSenator ? "Empire.LeaveEmerorToSenatorText"
                                                  : "Empire.LeaveEmperorReject"};
    std::vector<std::string> builtIn = {
        mayLeave ? "Leave your empire?" : "Cannot leave empire!",
        isAlone ? "You are the only player in this Empire. Leaving this Empire will erase it from history."
        : hasSenator
            ? "Are you sure you want to leave your Empire? Your first appointed Senator will become the "
              "new Emperor."
            : "Cannot leave the empire! Please appoint another empire member as senator in order to "
              "leave"};
    GetTextsOr(_needs.Texts, this, keys, builtIn)
        .Then(this,
              [this, mayLeave](const std::vector<std::string>& texts) {
                  return _needs.Dialogs.DisplayAlert(texts[0], texts[1], mayLeave, false);
              })
        .Then(this, [this, mayLeave, empire](bool isAgreed) {
            if (mayLeave && isAgreed) Leave(empire);
        });
}

// A member, or somebody who waits to become one. There is nothing more for them here.
void EmpireDetailsView::Leave(const Entry& empire) {
    IsInCity() ? _needs.Travel.ToMap() : _needs.Navigator.Home();
    _needs.Profile.GetDisplayName()
        .Then(this, [empire](const std::string& name) { return empire->RemoveMember(name); })
        .Catch(this, [this](const std::exception_ptr& error) {
            Log::Trace(MessageOf(error), "Failed to leave empire");
            // The clouds on the way to the map would hide it.
            _needs.Timers.While(this, [this] { return _needs.Loading.IsActive(); }).Then(this, [this, error] {
                _needs.Notices.ShowReason(error, "This could not be saved. Please try again.");
            });
        });
}

} // namespace Palvo

#include "moc_EmpireDetailsView.cpp"
