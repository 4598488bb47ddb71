#pragma once

#include "core/Promise.h"
#include "core/Ref.h"
#include "core/Signal.h"

#include <cstdint>
#include <vector>

namespace Palvo::inline Communication::inline Protobuf {
enum class RewardTypeEnum : int32_t;
} // namespace Palvo::inline Communication::inline Protobuf

namespace Palvo::inline Api::inline Poco {
struct DailyRewardData;
struct PlayerAchievements;
} // namespace Palvo::inline Api::inline Poco

namespace Palvo {

// The rewards that come again, such as the daily one of a subscription.
class IDailyRewardProvider {
public:
    virtual ~IDailyRewardProvider() = default;
    Event<RewardTypeEnum> OnDailyRewardUpdated;

    virtual void Setup(const Ref<PlayerAchievements>& playerAchievements) = 0;
    virtual Promise<> Setup() = 0; // asks the server
    virtual Promise<bool> HasDailyReward(RewardTypeEnum rewardType) = 0;
    virtual Promise<Ref<DailyRewardData>> GetDailyRewardData(RewardTypeEnum rewardType) = 0;
    virtual Promise<Ref<DailyRewardData>> CollectDailyReward(RewardTypeEnum rewardType) = 0;
    virtual void UpdateDailyRewards(const std::vector<Ref<DailyRewardData>>& dailyRewardDataToUpdate) = 0;
};

} // namespace Palvo
