/*
 * Declares the store for rewards that come again, kept by type and collected through a paid
 * command. Its private base Store provides the set-up state.
 */
#pragma once

#include "core/OrderedMap.h"
#include "stores/PaidCommand.h"
#include "stores/Store.h"
#include "stores/events/IDailyRewardProvider.h"

namespace Palvo {

struct IApiClientPlayer;

class DailyRewardProviderBridge final : public IDailyRewardProvider, private Store {
public:
    DailyRewardProviderBridge(IApiClientPlayer& api, PromiseTimerRunner& timers, LogoutSignal& logoutSignal);

    void Setup(const Ref<PlayerAchievements>& playerAchievements) override;
    Promise<> Setup() override;
    Promise<bool> HasDailyReward(RewardTypeEnum rewardType) override;
    Promise<Ref<DailyRewardData>> GetDailyRewardData(RewardTypeEnum rewardType) override;
    Promise<Ref<DailyRewardData>> CollectDailyReward(RewardTypeEnum rewardType) override;
    void UpdateDailyRewards(const std::vector<Ref<DailyRewardData>>& dailyRewardDataToUpdate) override;

private:
    void Announce(RewardTypeEnum rewardType);

    IApiClientPlayer& _api;
    // Setup leaves out empty Refs, since code that finds an entry here dereferences it without
    // asking.
    OrderedMap<RewardTypeEnum, Ref<DailyRewardData>> _dailyRewards;
    // Has no result of its own: the reward is read from _dailyRewards once the command has ended.
    PaidCommand<> _collect;
};

} // namespace Palvo
