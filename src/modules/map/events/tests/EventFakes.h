/*
 * Stand in for the contest and card providers in tests of the map's events. FakeContest remembers
 * the event it was last given, and FakeCards holds whether a card is linked and tells its
 * subscribers when that is set. The other promises are default-made and unsettled, so code that
 * waits for them gets no further.
 */
#pragma once

#include "api/records/inventory/LootCrates.h"
#include "api/records/shop/Lumora.h"
#include "stores/events/ISeasonalContestProvider.h"
#include "stores/shop/ILumoraProvider.h"

namespace Palvo {

struct FakeContest : ISeasonalContestProvider {
    Ref<EventItem> Shown;
    Promise<EventTypeEnum> GetSeasonalContestType() override { return {}; }
    Promise<ContestPrizeItem> GetPrize(int32_t) override { return {}; }
    Promise<uint32_t> GetCurrentCollectionCount() override { return {}; }
    Promise<ItemTypeEnum> GetCollectibleItemType() override { return {}; }
    Promise<std::string> GetSeasonalCollectibleItemName() override { return {}; }
    void OpenTermsAndConditions() override {}
    void Setup(const Ref<EventItem>& event) override { Shown = event; }
};

struct FakeCards : ILumoraProvider {
    bool HasCard = false;
    Promise<std::string> GetLumoraUserIdentification() override { return {}; }
    Promise<std::vector<Ref<LumoraCard>>> GetConnectedCards() override { return {}; }
    Promise<bool> HasConnectedCard() override { return Promise<bool>::Resolved(HasCard); }
    Promise<> DeleteCard(const std::string&) override { return {}; }
    // The flag changes before the event is raised, so a subscriber that asks HasConnectedCard at
    // once gets the new answer.
    void SetHasCard(bool hasCard) override {
        HasCard = hasCard;
        OnHasCardChanged.Raise();
    }
};

} // namespace Palvo
