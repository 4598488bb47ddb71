#pragma once

#include "core/Promise.h"
#include "core/Ref.h"

#include <cstdint>
#include <string>

namespace Palvo::inline Communication::inline Protobuf {
enum class EventTypeEnum : int32_t;
enum class ItemTypeEnum : int32_t;
} // namespace Palvo::inline Communication::inline Protobuf

namespace Palvo::inline Api::inline Poco {
struct ContestPrizeItem;
struct EventItem;
} // namespace Palvo::inline Api::inline Poco

namespace Palvo {

// The seasonal contest, in which the players collect one thing and the best places win prizes. Without a
// contest all questions are rejected.
class ISeasonalContestProvider {
public:
    virtual ~ISeasonalContestProvider() = default;
    virtual Promise<EventTypeEnum> GetSeasonalContestType() = 0;
    virtual Promise<ContestPrizeItem> GetPrize(int32_t leaderboardPlacing) = 0;
    virtual Promise<uint32_t> GetCurrentCollectionCount() = 0; // that the player holds
    virtual Promise<ItemTypeEnum> GetCollectibleItemType() = 0;
    virtual Promise<std::string> GetSeasonalCollectibleItemName() = 0;
    virtual void OpenTermsAndConditions() = 0;
    virtual void Setup(const Ref<EventItem>& eventItem) = 0; // may be empty
};

} // namespace Palvo
