#include "modules/empire/chest/EmpireCityEventButtonViewModel.h"

#include "api/records/empire/EmpireEvents.h"
#include "foundation/PalvoTime.h"
#include "modules/empire/EmpireCityState.h"
#include "protocol/enumerations/Notifications.h"
#include "stores/empire/IEmpireService.h"
#include "stores/inbox/IAlertIconService.h"

#include <algorithm>

namespace Palvo {

EmpireCityEventButtonViewModel::EmpireCityEventButtonViewModel(IEmpireService& empires,
                                                               IAlertIconService& alerts,
                                                               EmpireCityStateSignal& state,
                                                               const Icons& icons)
    : _alerts(alerts), _state(state), _alertIcon(icons.Create({AlertTypeEnum::EmpireEventBattleCompleted})) {
    empires.OnActiveEventUpdated.Subscribe(this, &EmpireCityEventButtonViewModel::Show);
}

void EmpireCityEventButtonViewModel::Show(const Ref<EventDetails>& event) {
    _event = event;
    if (event) SetIsWar(event->EventType == EventTypeEnum::EMPIRE_WARS_ONE);
    Q_EMIT ShowButtonChanged();
    Q_EMIT IsEventUpcomingChanged();
    Q_EMIT SecondsLeftChanged();
}

bool EmpireCityEventButtonViewModel::GetShowButton() const {
    return _event && (_event->IsUpcoming() || _event->IsHappeningNow() || _event->IsPrizeClaimable);
}

bool EmpireCityEventButtonViewModel::GetIsEventUpcoming() const { return _event && _event->IsUpcoming(); }

double EmpireCityEventButtonViewModel::GetSecondsLeft() const {
    if (!_event) return 0;
    return std::max(0.0, (_event->NextChange() - PalvoTime::UtcNow()).TotalSeconds());
}

void EmpireCityEventButtonViewModel::OnButtonPressed() {
    _alerts.DismissAlertIcons({AlertTypeEnum::EmpireEventUpcoming, AlertTypeEnum::EmpireEventActive,
                               AlertTypeEnum::EmpireEventBattleCompleted});
    if (!_event) return;
    if (_event->EventType == EventTypeEnum::EMPIRE_WARS_ONE)
        return _state.Fire(EmpireCityState::StrongholdWar);
    if (_event->EventType == EventTypeEnum::EMPIRE_TOKEN_CHEST)
        _state.Fire(_event->IsUpcoming() ? EmpireCityState::UpcomingEmpireEvent
                                         : EmpireCityState::EmpireEventDetails);
}

} // namespace Palvo

#include "moc_EmpireCityEventButtonViewModel.cpp"
