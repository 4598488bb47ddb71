/*
 * Takes a contest reward's item type from the first half of FirstReward's result.
 */
#include "api/records/Inbox.h"

#include "api/records/Rewards.h"

namespace Palvo::Api::Poco {

ItemTypeEnum SeasonalContestRewardInboxItem::RewardItemType() const {
    return FirstReward(ResourceRewards, ItemRewards).first;
}

} // namespace Palvo::Api::Poco
