/*
 * Gives a prize wheel slot one kind and one count, both from the same FirstReward pick so that
 * they agree; a slot without rewards yields None and 0.
 */
#include "api/records/empire/ImperialCity.h"

#include "api/records/events/Rewards.h"

namespace Palvo::inline Api::inline Poco {

ItemTypeEnum PrizeWheelItem::ItemType() const { return FirstReward(ResourceRewards, ItemRewards).first; }
int32_t PrizeWheelItem::ItemCount() const { return FirstReward(ResourceRewards, ItemRewards).second; }

} // namespace Palvo::inline Api::inline Poco
