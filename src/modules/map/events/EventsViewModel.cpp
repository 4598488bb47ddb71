/*
 * Loads the events around the player and turns them into the rows of the list. A refresh first
 * asks whether the player is in an empire, then for the events; InOrder filters and sorts them,
 * and the factory makes an entry for each one shown. The provider's signal starts the same
 * refresh.
 */
#include "modules/map/events/EventsViewModel.h"

#include "api/records/events/Events.h"
#include "foundation/StringExtensions.h"
#include "modules/map/events/EventsListEntryFactory.h"
#include "stores/empire/IEmpireService.h"
#include "stores/events/IEventsProvider.h"

#include <algorithm>

namespace Palvo {
namespace {

using Events = std::vector<Ref<EventItem>>;

constexpr size_t mostMerchants = 10;

// The game's own events in the server's order, then the nearest offer of each merchant.
Events InOrder(const Events& events, bool isInEmpire) {
    Events shown, offers;
    for (const Ref<EventItem>& event : events) {
        if (StringExtensions::IsBlank(event->MerchantId)) {
            const bool isOfEmpire = event->EventCategory == EventCategoryTypeEnum::EmpireItemDonation;
            // Players without an empire see an empire's donation event only before it starts.
            if (!isOfEmpire || isInEmpire || event->IsUpcoming()) shown.push_back(event);
            continue;
        }
        const auto known = std::ranges::find(offers, event->MerchantId, &EventItem::MerchantId);
        // One offer per merchant: the first is taken, and a later one replaces it only if it is
        // strictly nearer.
        if (known == offers.end())
            offers.push_back(event);
        else if (event->Distance < (*known)->Distance)
            *known = event;
    }
    // Order counts before distance: offers with order 2 at 50 m, 1 at 300 m and 1 at 80 m come out
    // as 80 m, 300 m, 50 m.
    std::ranges::stable_sort(
        offers, {}, [](const Ref<EventItem>& offer) { return std::pair(offer->Order, offer->Distance); });
    // Cut after sorting, so that the last in order drop out. The minimum keeps resize from filling
    // a shorter list with null entries.
    offers.resize(std::min(offers.size(), mostMerchants));
    shown.insert(shown.end(), offers.begin(), offers.end());
    return shown;
}

} // namespace

EventsViewModel::EventsViewModel(const Needs& needs) : _needs(needs) {
    needs.Events.OnNotifyEventsShouldUpdate.Subscribe(this, [this] { RefreshEventsList(); });
}

void EventsViewModel::RefreshEventsList() {
    _loading->Run([this](Owner* latest) {
        SetIsEventsLoaded(false);
        return _needs.Empires.IsPlayerInEmpire()
            .Then(latest,
                  [this, latest](bool isInEmpire) {
                      return _needs.Events.GetEvents().Then(
                          latest, [this, isInEmpire](const Events& events) { Show(events, isInEmpire); });
                  })
            .Finally(latest, [this] {
                // Runs after a failure as well, so that the view does not go on waiting.
                SetIsEventsLoaded(true);
                _needs.Events.DismissEventsListUpdatedAlertIcon();
            });
    });
}

void EventsViewModel::Show(const Events& events, bool isInEmpire) {
    OwnedRows<EventsListEntryViewModel>::List entries;
    for (const Ref<EventItem>& event : InOrder(events, isInEmpire))
        if (auto entry = MakeEventsListEntry(event, _needs.Entries)) entries.push_back(std::move(entry));
    EventsList().Set(std::move(entries));
}

void EventsViewModel::OnExitButtonPressed() { _needs.Signal.Fire(MappingState::Default); }

} // namespace Palvo

#include "moc_EventsViewModel.cpp"
