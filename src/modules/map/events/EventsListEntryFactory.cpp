/*
 * Chooses the view model class that stands for an event in the list. The category decides first;
 * the type counts only within the seasonal category and for categories without a case of their
 * own. Whatever matches none of these becomes a plain quest entry.
 */
#include "modules/map/events/EventsListEntryFactory.h"

#include "api/records/events/Events.h"
#include "modules/map/events/EmpireEventViewModel.h"
#include "modules/map/events/SeasonalEventViewModel.h"
#include "modules/map/events/StrongholdWarEventViewModel.h"
#include "modules/map/visitor/RiRazeEventViewModel.h"

namespace Palvo {

Owned<EventsListEntryViewModel> MakeEventsListEntry(const Ref<EventItem>& event,
                                                    const EventsListEntryViewModel::Needs& needs) {
    const bool isTerritoryWar = event->EventType == EventTypeEnum::SEASONAL_CONTEST_TERRITORY_WARS;
    switch (event->EventCategory) {
    case EventCategoryTypeEnum::MerchantPOI:
        return MakeOwned<MerchantEventViewModel>(event, needs);
    case EventCategoryTypeEnum::EmpireItemDonation:
        return MakeOwned<EmpireEventViewModel>(event, needs);
    case EventCategoryTypeEnum::SinglePlayerItemDonation:
        return MakeOwned<RiRazeEventViewModel>(event, needs);
    case EventCategoryTypeEnum::SeasonalContestItemCollection:
        if (isTerritoryWar) return MakeOwned<TerritoryWarsEventViewModel>(event, needs);
        return MakeOwned<SeasonalEventViewModel>(event, needs);
    case EventCategoryTypeEnum::EmpireWars:
        return MakeOwned<StrongholdWarEventViewModel>(event, needs);
    default:
        // The type is a fallback here, so the order matters: an event of type EMPIRE_WARS_ONE in
        // the MerchantPOI category has already become a merchant's entry and does not get this
        // far.
        if (event->EventType == EventTypeEnum::EMPIRE_WARS_ONE)
            return MakeOwned<StrongholdWarEventViewModel>(event, needs);
        if (isTerritoryWar) return MakeOwned<TerritoryWarsEventViewModel>(event, needs);
        return MakeOwned<QuestEventViewModel>(event, needs);
    }
}

} // namespace Palvo
