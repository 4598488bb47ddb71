/*
 * Picks the kind shown for a contest reward through FirstReward, giving None when the entry holds
 * neither resources nor items.
 */
#include "api/records/inbox/Inbox.h"

#include "api/records/events/Rewards.h"

namespace Palvo::inline Api::inline Poco {

ItemTypeEnum SeasonalContestRewardInboxItem::RewardItemType() const {
    return FirstReward(ResourceRewards, ItemRewards).first;
}

} // namespace Palvo::inline Api::inline Poco
