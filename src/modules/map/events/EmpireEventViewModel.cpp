#include "modules/map/events/EmpireEventViewModel.h"

#include "api/records/events/Events.h"
#include "foundation/contracts/GameState.h"
#include "screens/Travel.h"
#include "stores/empire/IEmpireService.h"
#include "ui/Texts.h"

namespace Palvo {

EmpireEventViewModel::EmpireEventViewModel(const Ref<EventItem>& event, const Needs& needs)
    : EventsListEntryViewModel(event, needs) {
    const std::string state = event->IsHappeningNow() ? "HappeningNow"
                              : event->IsEventOver()  ? "Over"
                                                      : "Upcoming";
    GetTextOr(needs.Texts, this, "Events.Description.EmpireChestEvent." + state,
              std::string("Team up with Empire members to donate Eagle Tokens for the best loot!") +
                  (event->IsUpcoming() ? "" : " Donate Eagle Tokens now!"))
        .Then(this, [this](const std::string& text) { SetDescription(QString::fromStdString(text)); });
}

// In the city of their empire, or for those who have none, on the map.
void EmpireEventViewModel::OnViewPopupButtonPressed() {
    const bool isUpcoming = _event->IsUpcoming();
    _needs.Empires.IsPlayerInEmpire()
        .Catch(this, [](const std::exception&) { return false; })
        .Then(this, [this, isUpcoming, here = _needs.Signal.Here()](bool isInEmpire) {
            if (here.IsLeft()) return;
            if (!isInEmpire)
                return _needs.Signal.Fire(isUpcoming ? MappingState::UpcomingEmpireEvent
                                                     : MappingState::EmpireEventDetails);
            _needs.Travel.ToCity(isUpcoming ? EmpireCityEntryIntentEnum::GoToUpcomingEmpireEvent
                                            : EmpireCityEntryIntentEnum::GoToEmpireEventDetails);
        });
}

} // namespace Palvo

#include "moc_EmpireEventViewModel.cpp"
