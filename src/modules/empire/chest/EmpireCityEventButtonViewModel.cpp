#include "modules/empire/chest/EmpireCityEventButtonViewModel.h"

#include "api/records/empire/EmpireEvents.h"
#include "foundation/PalvoTime.h"
#include "modules/empire/EmpireCityState.h"
#include "protocol/enumerations/Notifications.h"
#include "stores/empire/EmpireSignals.h"
#include "stores/empire/IEmpireService.h"
#include "stores/inbox/IAlertIconService.h"

#include <algorithm>

namespace Palvo {

EmpireCityEventButtonViewModel::EmpireCityEventButtonViewModel(IEmpireService& empires,
                                                               IAlertIconService& alerts,
                                                               EmpireCityStateSignal& state,
                                                               const Icons& icons, PromiseTimerRunner& timers,
                                                               UpdateEmpireCommandSignal& update)
    : _alerts(alerts), _state(state), _update(update),
      _alertIcon(icons.Create({AlertTypeEnum::EmpireEventBattleCompleted})), _change(timers) {
    empires.OnActiveEventUpdated.Subscribe(this, &EmpireCityEventButtonViewModel::Show);
}

// Nobody tells when it begins, or ends: then the empire is asked again, and all who show the event hear of
// it.
void EmpireCityEventButtonViewModel::Show(const Ref<EventDetails>& event) {
    _event = event;
    if (event) SetIsWar(event->EventType == EventTypeEnum::EMPIRE_WARS_ONE);
    Q_EMIT ShowButtonChanged();
    Q_EMIT IsEventUpcomingChanged();
    Q_EMIT SecondsLeftChanged();
    _change.Cancel();
    if (event) _change.Ask(event->NextChange(), [this, id = event->EmpireId] { _update.Fire(id); });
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
