#include "stores/events/SeasonalContestProviderBridge.h"

#include "api/records/events/Events.h"
#include "api/records/inventory/InventoryItem.h"
#include "api/records/inventory/ItemTypes.h"
#include "api/records/inventory/Resource.h"
#include "core/Errors.h"
#include "engine/contracts/IApplication.h"
#include "foundation/Configuration.h"
#include "foundation/contracts/ITextProvider.h"
#include "stores/inventory/IPlayerInventory.h"

namespace Palvo {
namespace {

template <class T> Promise<T> Failed(const std::string& what) {
    return Promise<T>::Rejected(Error("SeasonalContestProviderBridge." + what));
}

std::string BuiltInNameOf(EventTypeEnum contest) {
    switch (contest) {
    case EventTypeEnum::SEASONAL_CONTEST_THANKSGIVING:
        return "Corn";
    case EventTypeEnum::SEASONAL_CONTEST_CHRISTMAS:
        return "Gift Boxes";
    case EventTypeEnum::SEASONAL_CONTEST_HALLOWEEN:
        return "Jack-o'-lanterns";
    default:
        return "";
    }
}

} // namespace

SeasonalContestProviderBridge::SeasonalContestProviderBridge(IPlayerInventory& playerInventory,
                                                             ITextProvider& textProvider,
                                                             IApplication& application)
    : _playerInventory(playerInventory), _textProvider(textProvider), _application(application) {}

Promise<EventTypeEnum> SeasonalContestProviderBridge::GetSeasonalContestType() {
    if (!_eventItem) return Failed<EventTypeEnum>("GetSeasonalContestType event item is null");
    return Promise<EventTypeEnum>::Resolved(_eventItem->EventType);
}

Promise<ContestPrizeItem> SeasonalContestProviderBridge::GetPrize(int32_t leaderboardPlacing) {
    if (!_eventItem || _eventItem->ContestPrizes.empty())
        return Failed<ContestPrizeItem>("GetPrize event item or its contest prizes is null");
    for (const ContestPrizeItem& prize : _eventItem->ContestPrizes)
        if (prize.TopPlace <= leaderboardPlacing && leaderboardPlacing <= prize.BottomPlace)
            return Promise<ContestPrizeItem>::Resolved(prize);
    return Failed<ContestPrizeItem>("GetPrize prize not found for leaderboard placing " +
                                    std::to_string(leaderboardPlacing));
}

Promise<uint32_t> SeasonalContestProviderBridge::GetCurrentCollectionCount() {
    if (!_eventItem)
        return Failed<uint32_t>("GetCurrentCollectionCount Failed to get current collection count.");
    const ItemTypeEnum type = _eventItem->ContributionItemTypeRequired;
    const auto none = [](const std::exception&) { return 0u; };
    if (IsDefined(InventoryItemTypeEnum(type)))
        return _playerInventory.GetInventoryItem(InventoryItemTypeEnum(type))
            .Then(this, [](const InventoryItem& item) { return item.Count; })
            .Catch(this, none);
    if (IsDefined(ResourceItemTypeEnum(type)))
        return _playerInventory.GetResourceItem(ResourceItemTypeEnum(type))
            .Then(this, [](const Resource& resource) { return uint32_t(resource.ResourceValue); })
            .Catch(this, none);
    return Failed<uint32_t>("GetCurrentCollectionCount " + ToString(type) +
                            " is not a resource or inventory item");
}

Promise<ItemTypeEnum> SeasonalContestProviderBridge::GetCollectibleItemType() {
    if (!_eventItem) return Failed<ItemTypeEnum>("GetCollectibleItemType event item is null.");
    return Promise<ItemTypeEnum>::Resolved(_eventItem->ContributionItemTypeRequired);
}

Promise<std::string> SeasonalContestProviderBridge::GetSeasonalCollectibleItemName() {
    if (!_eventItem) return Failed<std::string>("GetSeasonalCollectibleItemName event item is null");
    const EventTypeEnum contest = _eventItem->EventType;
    return _textProvider.GetText(ToString(contest)).Catch(this, [contest](const std::exception&) {
        return BuiltInNameOf(contest);
    });
}

void SeasonalContestProviderBridge::OpenTermsAndConditions() {
    _application.OpenURL(Configuration::CurContentHostUrl() + "/seasonal-contest");
}

} // namespace Palvo
