/*
 * Keeps the rewards that come again by their type, filled from the same server record that carries
 * the achievements. To collect one, its time is checked, the request is sent and the reward is
 * then read back from the store. Whether a doubtful request was paid is settled by loading the
 * record again. Listeners hear of a reward when a later set-up moves its collect time or an update
 * brings it.
 */
#include "stores/events/DailyRewardProviderBridge.h"

#include "api/contracts/IApiClientPlayer.h"
#include "api/records/events/Achievements.h"
#include "api/records/inbox/Inbox.h"
#include "foundation/PalvoTime.h"

#include <stdexcept>

namespace Palvo {

DailyRewardProviderBridge::DailyRewardProviderBridge(IApiClientPlayer& api, PromiseTimerRunner& timers,
                                                     LogoutSignal& logoutSignal)
    : Store(timers), _api(api) {
    ForgetSetupAfter(logoutSignal);
}

void DailyRewardProviderBridge::Setup(const Ref<PlayerAchievements>& playerAchievements) {
    // Must be read before FinishSetup. The first filling has nothing to be compared with and
    // raises no events.
    const bool isKnown = HasData();
    const auto before = std::exchange(_dailyRewards, {});
    for (const auto& [type, reward] : playerAchievements->Rewards)
        if (reward) _dailyRewards.Set(type, reward);
    // Finished before anything is announced, so that listeners who ask at once are answered from
    // the new rewards.
    FinishSetup();
    if (!isKnown) return;
    // After a lost answer this is how screens hear when the next one is due.
    for (const auto& [type, reward] : _dailyRewards) {
        const Ref<DailyRewardData>* known = before.Find(type);
        // A reward whose time moves from Monday 10:00 to Tuesday 10:00 is announced, and so is a
        // new type. One with the same time stays quiet, as does a type that is gone.
        if (!known || (*known)->CanCollectAt != reward->CanCollectAt) Announce(type);
    }
}

void DailyRewardProviderBridge::Announce(RewardTypeEnum rewardType) {
    RaiseLogged("DailyRewardProviderBridge.UpdateDailyRewards() - OnDailyRewardUpdated event Invoke Failed!",
                OnDailyRewardUpdated, rewardType);
}

Promise<> DailyRewardProviderBridge::Setup() {
    return Reload([this] { return _api.Rewards.Get(); },
                  [this](const Ref<PlayerAchievements>& record) { Setup(record); });
}

Promise<bool> DailyRewardProviderBridge::HasDailyReward(RewardTypeEnum rewardType) {
    return WhenSetup([this, rewardType] { return _dailyRewards.Contains(rewardType); });
}

Promise<Ref<DailyRewardData>> DailyRewardProviderBridge::GetDailyRewardData(RewardTypeEnum rewardType) {
    return WhenSetup([this, rewardType] {
        const Ref<DailyRewardData>* reward = _dailyRewards.Find(rewardType);
        if (!reward) throw std::out_of_range("No daily reward data of type " + ToString(rewardType));
        return *reward;
    });
}

Promise<Ref<DailyRewardData>> DailyRewardProviderBridge::CollectDailyReward(RewardTypeEnum rewardType) {
    const auto check = [this, rewardType] {
        return GetDailyRewardData(rewardType).Then(this, [rewardType](const Ref<DailyRewardData>& reward) {
            // Just a time that lies ahead is refused; one equal to now passes.
            if (reward->CanCollectAt > PalvoTime::UtcNow())
                throw std::invalid_argument(ToString(rewardType) + " not yet collectable");
            return reward;
        });
    };
    const auto collect = [this, rewardType](const Ref<DailyRewardData>&) {
        return Changing(_api.Rewards.Put(rewardType, RewardSourceTypeEnum::Subscription)).WithoutValue();
    };
    const auto findOut = [this, rewardType](const Ref<DailyRewardData>&) {
        return Setup().Then(this, [this, rewardType] {
            const Ref<DailyRewardData>* now = _dailyRewards.Find(rewardType);
            // The check let the request through because the time had come. If it lies ahead again
            // after the reload, the reward was paid; a type that is missing counts as not paid.
            return now && (*now)->CanCollectAt > PalvoTime::UtcNow();
        });
    };
    return _collect
        .RunNoting(this, ToString(rewardType), check, collect, findOut)
        // The answer has brought the reward up to date.
        .Then(this, [this, rewardType] { return GetDailyRewardData(rewardType); });
}

void DailyRewardProviderBridge::UpdateDailyRewards(
    const std::vector<Ref<DailyRewardData>>& dailyRewardDataToUpdate) {
    // The set-up that is on its way knows better.
    if (!IsSetup()) return;
    for (const Ref<DailyRewardData>& reward : dailyRewardDataToUpdate) {
        _dailyRewards.Set(reward->RewardType, reward);
        Announce(reward->RewardType);
    }
}

} // namespace Palvo
