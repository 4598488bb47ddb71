#include "api/records/empire/ImperialCity.h"

#include "api/records/events/Rewards.h"

namespace Palvo::Api::Poco {

ItemTypeEnum PrizeWheelItem::ItemType() const { return FirstReward(ResourceRewards, ItemRewards).first; }
int32_t PrizeWheelItem::ItemCount() const { return FirstReward(ResourceRewards, ItemRewards).second; }

} // namespace Palvo::Api::Poco
