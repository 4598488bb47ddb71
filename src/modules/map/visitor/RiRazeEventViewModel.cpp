#include "modules/map/visitor/RiRazeEventViewModel.h"

#include "api/records/events/Events.h"
#include "modules/map/visitor/VisitRiRaze.h"
#include "stores/base/IGreatHallProvider.h"

#include <algorithm>

namespace Palvo {
namespace {

std::pair<const char*, const char*> DescriptionOf(const EventItem& event) {
    if (event.IsUpcoming())
        return {"Upcoming", "Rumor has it a visitor is on the way. Single-player event begins soon!"};
    if (!event.IsEventOver()) return {"Active", "Find Time Feathers on the map nearby to help Ri. Raze!"};
    if (event.EventPrizeTier() < 0)
        return {"EventOver",
                "Too bad! Looks like you didn’t find any feathers. I’ll be back soon, so you can "
                "try again next time."};
    if (event.EventPrizeTier() == 0)
        return {"Participation",
                "Looks like we’re out of time! You didn’t find all my feathers, but here’s a "
                "little prize for helping!"};
    return {"FinishedEvent", "Aaaand that’s time! Thanks for your help finding all my feathers! Here’s a "
                             "special gift for you."};
}

} // namespace

RiRazeEventViewModel::RiRazeEventViewModel(const Ref<EventItem>& event, const Needs& needs)
    : EventsListEntryViewModel(event, needs) {
    Setup(0);
    needs.GreatHall.GetGreatHallLevel().Then(this, [this](uint32_t level) { Setup(level); });
    needs.GreatHall.OnGreatHallLevelChanged.Subscribe(this, [this](uint32_t level) { Setup(level); });
    // The card counts down, until its event begins or is over.
    connect(this, &EventsListEntryViewModel::DeadlineTextChanged, this, [this] {
        if (_wasUpcoming != _event->IsUpcoming() || _wasOver != _event->IsEventOver()) Setup(_greatHallLevel);
    });
}

void RiRazeEventViewModel::Setup(uint32_t greatHallLevel) {
    _greatHallLevel = greatHallLevel;
    _wasUpcoming = _event->IsUpcoming();
    _wasOver = _event->IsEventOver();
    const bool canTakePart = greatHallLevel >= LevelToHelpRiRaze;
    int32_t most = 0;
    for (const auto& [tier, feathers] : _event->DonationChestTiers) most = std::max(most, feathers);
    SetTimeFeathersCollected(_event->PlayerContributionAmount);
    SetMaxTimeFeathers(most);
    SetIsPrizeButtonVisible(canTakePart && _event->IsEventOver() && _event->IsPrizeClaimable());
    SetIsCollectionBarVisible(canTakePart && _event->IsHappeningNow() && _event->IsActivated());
    SetIsActivateButtonVisible(!_event->IsUpcoming() && !GetIsPrizeButtonVisible() &&
                               !GetIsCollectionBarVisible());
    SetClaimButtonText(_event->EventPrizeTier() == 0 ? "PARTICIPATION PRIZE" : "CLAIM PRIZE");
    const auto [key, text] = DescriptionOf(*_event);
    GetTextOr(_needs.Texts, this, "Events.RiRaze.Details.Description." + std::string(key) + ".EventCard",
              text)
        .Then(this, [this](const std::string& description) {
            SetDescription(QString::fromStdString(description));
        });
}

void RiRazeEventViewModel::OnViewPopupButtonPressed() {
    VisitRiRaze(_greatHallLevel, _needs.Signal, _needs.Notices, 1.3f);
}

} // namespace Palvo

#include "moc_RiRazeEventViewModel.cpp"
