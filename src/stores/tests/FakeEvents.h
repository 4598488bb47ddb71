#pragma once

#include "api/records/events/Events.h"
#include "core/DateTime.h"
#include "stores/events/IEventsProvider.h"

namespace Palvo {

// Has the events that a test lists, the closest first.
struct FakeEvents : IEventsProvider {
    std::vector<Ref<EventItem>> List;
    Promise<DateTime> Accepted; // of the last event that was accepted
    int TimesAccepted = 0, TimesDismissed = 0;
    bool IsTime = false; // for the popup at the start

    Promise<std::vector<Ref<EventItem>>> GetEvents() override {
        return Promise<std::vector<Ref<EventItem>>>::Resolved(List);
    }
    Promise<DateTime> AcceptEvent(const std::string&) override {
        ++TimesAccepted;
        return Accepted = {};
    }
    Promise<std::string> GetRewardText(const EventItem& event) override {
        return Promise<std::string>::Resolved("Reward of " + event.EventId);
    }
    Promise<Ref<EventItem>> GetClosestEvent() override {
        return Promise<Ref<EventItem>>::Resolved(List.empty() ? nullptr : List[0]);
    }
    void ResetStartupGameEventPopupTimer() override {}
    bool IsTimeForStartupGameEventPopup() override { return std::exchange(IsTime, false); }
    void RaiseEventsListUpdatedAlertIcon() override {}
    void DismissEventsListUpdatedAlertIcon() override { ++TimesDismissed; }
    void RemoveEventItem(const std::string&) override {}
    void AddEventItem(const Ref<EventItem>&) override {}
    void InsertEventItem(size_t, const Ref<EventItem>&) override {}
    Promise<Ref<EventItem>> GetSeasonalEvent() override { return {}; }
    Promise<Ref<ClaimEventPrize>> CollectEventTierReward(const std::string&, const std::string&,
                                                         const std::string&) override {
        return {};
    }
    void NotifyEventsShouldUpdate() override {}
};

} // namespace Palvo
