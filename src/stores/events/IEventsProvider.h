#pragma once

#include "core/DateTime.h"
#include "core/Promise.h"
#include "core/Ref.h"
#include "core/Signal.h"
#include "stores/UnderWay.h"

#include <cstddef>
#include <string>
#include <vector>

namespace Palvo::inline Api::inline Poco {
struct ClaimEventPrize;
struct EventItem;
} // namespace Palvo::inline Api::inline Poco

namespace Palvo {

// The events around the player: merchants, contests, donations and wars.
class IEventsProvider {
public:
    virtual ~IEventsProvider() = default;
    Event<const Ref<EventItem>&> OnSeasonalEventUpdated; // may be empty
    Event<> OnNotifyEventsShouldUpdate;
    UnderWay Acceptances; // by the events' ids

    virtual Promise<std::vector<Ref<EventItem>>> GetEvents() = 0;
    virtual Promise<DateTime> AcceptEvent(const std::string& eventId) = 0; // gives the end of its activation
    virtual Promise<std::string> GetRewardText(const EventItem& eventItem) = 0;
    virtual Promise<Ref<EventItem>> GetClosestEvent() = 0; // of those that run; may be empty
    // The popup that shows an event at the start comes once in a run of the game, and rests for 12 hours
    // after it was closed.
    virtual void ResetStartupGameEventPopupTimer() = 0;
    virtual bool IsTimeForStartupGameEventPopup() = 0;
    virtual void RaiseEventsListUpdatedAlertIcon() = 0;
    virtual void DismissEventsListUpdatedAlertIcon() = 0;
    // Changes of the list at hand, such as a claimed event that makes room for the next.
    virtual void RemoveEventItem(const std::string& eventId) = 0;
    virtual void AddEventItem(const Ref<EventItem>& eventItem) = 0;
    virtual void InsertEventItem(size_t index, const Ref<EventItem>& eventItem) = 0;
    virtual Promise<Ref<EventItem>> GetSeasonalEvent() = 0; // may be empty
    virtual Promise<Ref<ClaimEventPrize>> CollectEventTierReward(const std::string& eventId,
                                                                 const std::string& tier,
                                                                 const std::string& prizeId) = 0;
    // The list is outdated: screens that show it load it again.
    virtual void NotifyEventsShouldUpdate() = 0;
};

} // namespace Palvo
