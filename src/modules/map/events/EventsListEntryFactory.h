#pragma once

#include "modules/map/events/EventsListEntryViewModel.h"

namespace Palvo {

// The entry for an event, by its kind. None for a donation of the player's empire.
Owned<EventsListEntryViewModel> MakeEventsListEntry(const Ref<EventItem>& event,
                                                    const EventsListEntryViewModel::Needs& needs);

} // namespace Palvo
