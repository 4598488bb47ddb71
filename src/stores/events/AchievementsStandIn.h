/*
 * Two reduced providers, one for achievements and one for daily rewards, that answer from the
 * server's PlayerAchievements record and don't offer collecting. Each can ask the server for that
 * record by itself and passes the answer to its other Setup, which stores it and finishes the
 * set-up. The first keeps the whole record, the second just the rewards in it. Neither moves a
 * record on when its time comes, so values stay until the next set-up or update.
 */
#pragma once

#include "api/contracts/IApiClientPlayer.h"
#include "api/records/events/Achievements.h"
#include "stores/StandIn.h"
#include "stores/events/IAchievementsProvider.h"
#include "stores/events/IDailyRewardProvider.h"

namespace Palvo {

class AchievementsStandIn final : public IAchievementsProvider, private Store {
public:
    AchievementsStandIn(IApiClientPlayer& api, PromiseTimerRunner& timers) : Store(timers), _api(api) {}

    Promise<OrderedMap<AchievementTypeEnum, Ref<Achievement>>> GetAllAchievments() override {
        return WhenSetup([this] { return _record->CurrentAchievements; });
    }
    Promise<Ref<Achievement>> GetAchievement(AchievementTypeEnum achievementType) override {
        return WhenSetup(
            [this, achievementType] { return _record->CurrentAchievements.At(achievementType); });
    }
    Promise<bool> HasCheckedAchievement(AchievementTypeEnum achievementType) override {
        return WhenSetup([this, achievementType] {
            // One match is enough, so a type that is listed twice makes no difference.
            return std::ranges::count(_record->ObjectivesChecked, achievementType) > 0;
        });
    }
    Promise<std::optional<DateTime>> GetResetAt() override {
        return WhenSetup([this] { return _record->ObjectivesResetAt; });
    }
    Promise<DateTime> GetActiveAt() override {
        return WhenSetup([this] { return _record->ObjectivesActiveAt; });
    }
    // Ends in NotAvailable and leaves _record as it is.
    Promise<Ref<CollectedReward>> CollectReward() override { return NotAvailable(); }
    Promise<> CheckAchievements(const std::vector<AchievementTypeEnum>& types) override {
        return _api.Objectives.Checked.Put(types);
    }
    Promise<> UpdateAchievement(AchievementTypeEnum achievementType,
                                const Ref<Achievement>& newAchievement) override {
        return WhenSetup([this, achievementType, newAchievement] {
            // This changes the record that _record refers to, not a copy, so others who hold the
            // same Ref see the new entry too. It is set before the event, so listeners already
            // find it.
            _record->CurrentAchievements.Set(achievementType, newAchievement);
            OnAchievementUpdated.Raise(achievementType, newAchievement);
        });
    }
    void Setup(const Ref<PlayerAchievements>& playerAchievements) override {
        _record = playerAchievements;
        FinishSetup();
    }
    Promise<> Setup() override {
        // The answer goes through the other overload, so the record is stored and the set-up
        // finished in one place.
        return Refresh([this] { return _api.Rewards.Get(); },
                       [this](const Ref<PlayerAchievements>& record) { Setup(record); });
    }

private:
    IApiClientPlayer& _api;
    // Empty until the first Setup, which is why the methods that read or change the record do so
    // inside WhenSetup.
    Ref<PlayerAchievements> _record;
};

class DailyRewardsStandIn final : public IDailyRewardProvider, private Store {
public:
    DailyRewardsStandIn(IApiClientPlayer& api, PromiseTimerRunner& timers) : Store(timers), _api(api) {}

    void Setup(const Ref<PlayerAchievements>& playerAchievements) override {
        // The map is taken over by value, so later updates of single rewards don't alter the map
        // in the server's record.
        _rewards = playerAchievements->Rewards;
        FinishSetup();
    }
    Promise<> Setup() override {
        return Refresh([this] { return _api.Rewards.Get(); },
                       [this](const Ref<PlayerAchievements>& record) { Setup(record); });
    }
    Promise<bool> HasDailyReward(RewardTypeEnum rewardType) override {
        return WhenSetup([this, rewardType] { return _rewards.Contains(rewardType); });
    }
    Promise<Ref<DailyRewardData>> GetDailyRewardData(RewardTypeEnum rewardType) override {
        return WhenSetup([this, rewardType] { return _rewards.At(rewardType); });
    }
    Promise<Ref<DailyRewardData>> CollectDailyReward(RewardTypeEnum) override { return NotAvailable(); }
    void UpdateDailyRewards(const std::vector<Ref<DailyRewardData>>& rewards) override {
        for (const Ref<DailyRewardData>& reward : rewards) {
            // Each reward is stored before its own event, so a listener finds the new data. If a
            // type comes twice, the later entry stays and the event is raised twice.
            _rewards.Set(reward->RewardType, reward);
            OnDailyRewardUpdated.Raise(reward->RewardType);
        }
    }

private:
    IApiClientPlayer& _api;
    OrderedMap<RewardTypeEnum, Ref<DailyRewardData>> _rewards;
};

} // namespace Palvo
