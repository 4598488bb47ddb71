#include "modules/empire/members/EmpirePlayerKickedService.h"

#include "core/PromiseTimer.h"
#include "foundation/PalvoTime.h"
#include "foundation/contracts/GameState.h"
#include "foundation/contracts/IDialogService.h"
#include "protocol/enumerations/Notifications.h"
#include "screens/Travel.h"
#include "stores/empire/EmpireSignals.h"
#include "stores/empire/IEmpireCityService.h"
#include "stores/empire/IEmpireService.h"
#include "stores/empire/IEmpireServiceEntry.h"
#include "stores/inbox/IAlertIconService.h"
#include "ui/Texts.h"

namespace Palvo {
namespace {

// Only members can look at what these tell of.
const std::vector<AlertTypeEnum> badgesOfMembers = {
    AlertTypeEnum::EmpireChatUpdated,     AlertTypeEnum::EmpireScoutUpdated,
    AlertTypeEnum::PendingEmpireRequests, AlertTypeEnum::EmpireEventUpcoming,
    AlertTypeEnum::EmpireEventActive,     AlertTypeEnum::EmpireEventBattleCompleted,
    AlertTypeEnum::EmpireRevoltActive};

const TimeSpan LongestDelay = TimeSpan::FromSeconds(10);

} // namespace

void EmpirePlayerKickedService::Initialize() {
    _needs.Empires.OnPlayerEmpireIdChanged.Subscribe(this, [this](const std::string& empireId) {
        if (!empireId.empty()) return _needs.Alerts.RemoveFromDismissOnActivation(badgesOfMembers);
        _needs.Alerts.AddToDismissOnActivation(badgesOfMembers);
        _needs.Alerts.DismissAlertIcons(badgesOfMembers).Catch(this, [](const std::exception&) {});
        LeadOutOfCity(); // to where whoever was sent away is told of it
    });
    _needs.Updated.Subscribe(this, &EmpirePlayerKickedService::CheckPlayerKicked);
    _needs.Alerts.OnAlertIconActivated.Subscribe(this, [this](AlertTypeEnum alert) {
        const bool tells =
            alert == AlertTypeEnum::KickedFromEmpire || alert == AlertTypeEnum::RejectedFromEmpire;
        if (tells && PalvoTime::UtcNow() <= _reasonExpectedUntil) TellAndLeadAway();
    });
}

void EmpirePlayerKickedService::CheckPlayerKicked(const std::string& empireId) {
    _needs.City.GetEmpire()
        .Then(this,
              [this, empireId](const Ref<IEmpireServiceEntry>& empire) {
                  if (empire->EmpireId() != empireId || empire->IsPlayerInEmpire()) return;
                  TellAndLeadAway();
              })
        .Catch(this, [](const std::exception&) {}); // they have no empire any more
}

void EmpirePlayerKickedService::TellAndLeadAway() {
    // The server's clock may be ahead: then the badge with the reason is due a moment later. Whoever has left
    // by themselves gets none.
    _reasonExpectedUntil = PalvoTime::UtcNow() + LongestDelay;
    _telling.Renew();
    _needs.Timers.Until(&_telling, [this] { return IsOnMapOrInCity(); })
        .Then(&_telling, [this] { return TellOfKick(); })
        .Then(&_telling,
              [this](bool isKicked) { return isKicked ? Promise<bool>::Resolved(true) : TellOfRejection(); })
        .Then(&_telling, [this](bool hasTold) {
            if (!hasTold) return;
            _reasonExpectedUntil = {};
            LeadAway();
        });
}

bool EmpirePlayerKickedService::IsOnMapOrInCity() const {
    const GameState module = _needs.GameState.CurrentState();
    return module == GameState::MappingView || module == GameState::EmpireCityView;
}

void EmpirePlayerKickedService::LeadAway() {
    LeadOutOfCity();
    _needs.Empires.Setup().Catch(this, [](const std::exception&) {}); // it tries again by itself
}

void EmpirePlayerKickedService::LeadOutOfCity() {
    if (_needs.GameState.CurrentState() == GameState::EmpireCityView)
        _needs.Travel.ToMap(MapEntryIntentEnum::GoToEmpires);
}

void EmpirePlayerKickedService::TellAll() {
    _reasonExpectedUntil = PalvoTime::UtcNow() + LongestDelay;
    TellOfKick();
    TellOfRejection();
}

Promise<bool> EmpirePlayerKickedService::TellOfKick() {
    return Tell(AlertTypeEnum::KickedFromEmpire, "PlayerKicked.Popup.Title", "PlayerKicked.Popup.Body",
                "Recently Kicked", "You've been kicked from this empire. Please join another.");
}

Promise<bool> EmpirePlayerKickedService::TellOfRejection() {
    return Tell(AlertTypeEnum::RejectedFromEmpire, "PlayerRejected.Popup.Title", "PlayerRected.Popup.Body",
                "Your Empire request was rejected.",
                "The private Empire you tried to join rejected your request. Please join another Empire!");
}

Promise<bool> EmpirePlayerKickedService::Tell(AlertTypeEnum alert, const std::string& titleKey,
                                              const std::string& bodyKey, const std::string& title,
                                              const std::string& body) {
    return _needs.Alerts.CheckActiveAlertIcons({alert})
        .Catch(this, [](const std::exception&) { return 0; })
        .Then(this, [=, this](int32_t count) {
            if (count < 1) return Promise<bool>::Resolved(false);
            GetTextsOr(_needs.Texts, this, {titleKey, bodyKey}, {title, body})
                .Then(this, [this](const std::vector<std::string>& texts) {
                    _needs.Dialogs.DisplayAlert(texts[0], texts[1], false, false);
                });
            // Whoever looks before the server knows would tell it again.
            return _needs.Alerts.DismissAlertIcons({alert})
                .Catch(this, [](const std::exception&) {})
                .Then(this, [] { return true; });
        });
}

} // namespace Palvo
