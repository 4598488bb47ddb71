#pragma once

#include "core/Owner.h"
#include "stores/events/ISeasonalContestProvider.h"

namespace Palvo {

class IApplication;
class IPlayerInventory;
class ITextProvider;

class SeasonalContestProviderBridge final : public ISeasonalContestProvider, private Owner {
public:
    SeasonalContestProviderBridge(IPlayerInventory& playerInventory, ITextProvider& textProvider,
                                  IApplication& application);

    Promise<EventTypeEnum> GetSeasonalContestType() override;
    Promise<ContestPrizeItem> GetPrize(int32_t leaderboardPlacing) override;
    Promise<uint32_t> GetCurrentCollectionCount() override;
    Promise<ItemTypeEnum> GetCollectibleItemType() override;
    Promise<std::string> GetSeasonalCollectibleItemName() override;
    void OpenTermsAndConditions() override;
    void Setup(const Ref<EventItem>& eventItem) override { _eventItem = eventItem; }

private:
    IPlayerInventory& _playerInventory;
    ITextProvider& _textProvider;
    IApplication& _application;
    Ref<EventItem> _eventItem;
};

} // namespace Palvo
