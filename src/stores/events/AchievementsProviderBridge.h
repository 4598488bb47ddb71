/*
 * Declares the store behind the player's achievements, which answers from its own fields, keeps
 * them current with three deadlines and collects the prize through a paid command. Of the two
 * Setup overloads, the one without arguments asks the server and hands the answer to the other.
 * Store is a private base, so outside code sees just the interface.
 */
#pragma once

#include "core/DateTime.h"
#include "stores/Deadline.h"
#include "stores/PaidCommand.h"
#include "stores/Store.h"
#include "stores/events/IAchievementsProvider.h"
#include "stores/inventory/Gains.h"

#include <set>

namespace Palvo {

class IPlayerInventory;
struct IApiClientPlayer;

class AchievementsProviderBridge final : public IAchievementsProvider, private Store {
public:
    AchievementsProviderBridge(IApiClientPlayer& api, IPlayerInventory& playerInventory,
                               PromiseTimerRunner& timers, LogoutSignal& logoutSignal);

    Promise<OrderedMap<AchievementTypeEnum, Ref<Achievement>>> GetAllAchievments() override;
    Promise<Ref<Achievement>> GetAchievement(AchievementTypeEnum achievementType) override;
    Promise<bool> HasCheckedAchievement(AchievementTypeEnum achievementType) override;
    Promise<std::optional<DateTime>> GetResetAt() override;
    Promise<DateTime> GetActiveAt() override;
    Promise<Ref<CollectedReward>> CollectReward() override;
    Promise<> CheckAchievements(const std::vector<AchievementTypeEnum>& achievementTypes) override;
    Promise<> UpdateAchievement(AchievementTypeEnum achievementType,
                                const Ref<Achievement>& newAchievement) override;
    void Setup(const Ref<PlayerAchievements>& playerAchievements) override;
    Promise<> Setup() override;

private:
    // The prize, if the server has paid it since these objectives began.
    Promise<std::optional<Ref<CollectedReward>>> FindReward(DateTime activeAt,
                                                            const AskForGains& askForGains);
    void Replace(AchievementTypeEnum achievementType, const Ref<Achievement>& newAchievement);
    void OnCompleted(AchievementTypeEnum achievementType);
    void SumObjectivePoints();
    Promise<> SetObjectivePoints(int32_t points, int32_t required);
    // Records change by themselves at times that the server has set, the earliest first.
    void WaitForNextChange();
    void Advance(AchievementTypeEnum achievementType);
    void SetObjectivesResetAt(std::optional<DateTime> resetAt);
    void ResetObjectives();
    void AnnounceReset();

    IApiClientPlayer& _api;
    IPlayerInventory& _playerInventory;
    PaidCommand<Ref<CollectedReward>> _collect;
    // Replaced as a whole by a record or a collected reward; single entries change through
    // Replace, which also raises the event and picks the next timer.
    OrderedMap<AchievementTypeEnum, Ref<Achievement>> _allAchievements;
    std::set<AchievementTypeEnum> _checkedAchievements;
    // Empty means that no reset is due, and then OnCompleted adds up the points itself. Write it
    // through SetObjectivesResetAt, or _reset gets out of step.
    std::optional<DateTime> _objectivesResetAt;
    // FindReward compares an earlier value of this with the server's to see whether the objectives
    // have moved on.
    DateTime _objectivesActiveAt;
    // The deadlines can use _timers in their initialisers because the base Store is constructed
    // before the members.
    Deadline _nextChange{_timers, TimeSpan::Zero()};
    Deadline _reset{_timers};
    Deadline _recount{_timers, TimeSpan::FromSeconds(5)}; // of the points that objectives have earned
};

} // namespace Palvo
