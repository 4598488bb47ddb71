#include "modules/empire/city/CityHudViewModel.h"

#include "api/records/empire/Empire.h"
#include "api/records/empire/EmpireEvents.h"
#include "foundation/PalvoTime.h"
#include "foundation/contracts/GameState.h"
#include "modules/empire/EmpireCityState.h"
#include "modules/empire/chat/EmpireDetailsChatViewModel.h"
#include "protocol/enumerations/Empires.h"
#include "protocol/enumerations/Notifications.h"
#include "screens/Travel.h"
#include "screens/shop/ShopButtonViewModel.h"
#include "stores/empire/EmpireSignals.h"
#include "stores/empire/IEmpireCityService.h"
#include "stores/empire/IEmpireService.h"
#include "stores/empire/IEmpireServiceEntry.h"
#include "stores/inbox/IAlertIconService.h"

#include <algorithm>

namespace Palvo {
namespace {

const std::vector<AlertTypeEnum> chatAlerts = {AlertTypeEnum::EmpireChatUpdated,
                                               AlertTypeEnum::EmpireScoutUpdated};

} // namespace

CityWorldButtonViewModel::CityWorldButtonViewModel(Travel& travel, const AlertIconFactory& icons)
    : _travel(travel),
      _alertIcon(icons.Create({AlertTypeEnum::LandClaimUnlocked, AlertTypeEnum::EventsListUpdated})) {}

void CityWorldButtonViewModel::OnWorldButtonPressed() { _travel.ToMap(); }

EmpireDetailsButtonViewModel::EmpireDetailsButtonViewModel(EmpireCityStateSignal& state,
                                                           const AlertIconFactory& icons,
                                                           IEmpireCityService& city,
                                                           UpdateEmpireCommandSignal& updated)
    : _state(state), _alertIcon(icons.Create({AlertTypeEnum::PendingEmpireRequests})) {
    updated.Subscribe(this, [this, &city](const std::string&) {
        city.GetEmpire()
            .Then(this,
                  [this](const Ref<IEmpireServiceEntry>& empire) { SetEmpireFlagId(int(empire->FlagId())); })
            .Catch(this, [](const std::exception&) {}); // the last flag stays
    });
}

void EmpireDetailsButtonViewModel::OnButtonPressed() { _state.Fire(EmpireCityState::EmpireDetail); }

EmpireChatPopupButtonViewModel::EmpireChatPopupButtonViewModel(const Needs& needs)
    : _needs(needs), _alertIcon(needs.Icons.Create(chatAlerts)) {
    needs.GameState.Subscribe(this, [this](GameState module) {
        if (module == GameState::EmpireCityView) Setup();
    });
}

void EmpireChatPopupButtonViewModel::Setup() {
    _needs.City.GetEmpire()
        .Then(this,
              [this](const Ref<IEmpireServiceEntry>& empire) {
                  SetCanViewChat(empire->MayPlayer(EmpireRoleTypeEnum::ViewChat));
              })
        .Catch(this, [](const std::exception&) {}); // the city does not open
}

void EmpireChatPopupButtonViewModel::OnButtonPressed() {
    _needs.Chat->ShowNews();
    _needs.Alerts.DismissAlertIcons(chatAlerts);
    _needs.State.Fire(EmpireCityState::Chat);
}

EmpireRevoltButtonViewModel::EmpireRevoltButtonViewModel(EmpireCityStateSignal& state,
                                                         IEmpireService& empires, IAlertIconService& alerts)
    : _state(state), _alerts(alerts) {
    empires.OnActiveRevoltUpdated.Subscribe(this, [this](const Ref<RevoltDetails>& revolt) {
        _revolt = revolt;
        Announce();
    });
    empires.OnActiveEventUpdated.Subscribe(this, [this](const Ref<EventDetails>& event) {
        _event = event;
        Announce();
    });
}

void EmpireRevoltButtonViewModel::Announce() {
    for (const char* name : {"TimeLeft", "SecondsLeft", "HasRevolt", "IsOffset"}) OnPropertyChanged(name);
}

DateTime EmpireRevoltButtonViewModel::GetTimeLeft() const {
    return _revolt ? _revolt->CompletedAt.value_or(_revolt->EndAt) : DateTime();
}

double EmpireRevoltButtonViewModel::GetSecondsLeft() const {
    return std::max(0., (GetTimeLeft() - PalvoTime::UtcNow()).TotalSeconds());
}

bool EmpireRevoltButtonViewModel::GetHasRevolt() const { return bool(_revolt); }
bool EmpireRevoltButtonViewModel::GetIsOffset() const { return bool(_event); }

void EmpireRevoltButtonViewModel::OnButtonPressed() {
    _alerts.DismissAlertIcons({AlertTypeEnum::EmpireRevoltActive});
    _state.Fire(EmpireCityState::Revolt);
}

} // namespace Palvo

#include "moc_CityHudViewModel.cpp"
