/*
 * Keeps the player's achievements and objectives as the server last gave them, and moves them on
 * between its answers. A record enters through Setup, which fills the shared fields, starts the
 * timers and ends with FinishSetup, as the getters answer through WhenSetup. The timers then
 * advance single records, and a completed one leads to a new count of the objective points. When
 * the reset time comes, the whole record is asked for again. The prize is collected through a paid
 * command, whose last step can find out from a fresh record whether it was paid.
 */
#include "stores/events/AchievementsProviderBridge.h"

#include "api/contracts/IApiClientPlayer.h"
#include "api/records/events/Achievements.h"
#include "api/records/inbox/Inbox.h"
#include "api/records/inventory/LootCrates.h"
#include "core/Errors.h"
#include "foundation/AttributionEvents.h"
#include "foundation/PalvoTime.h"
#include "foundation/contracts/SessionSignals.h"
#include "stores/inventory/IPlayerInventory.h"

#include <algorithm>
#include <cstdlib>

namespace Palvo {
namespace {

// When the record changes by itself.
std::optional<DateTime> NextChangeOf(const Achievement& achievement) {
    // A record with a collect time that can't be collected yet changes at that time, whatever
    // UpdateValueAt holds. Otherwise UpdateValueAt counts, and if that is empty too, the record
    // needs no timer.
    if (achievement.CanCollectAt && !achievement.CanCollect()) return achievement.CanCollectAt;
    return achievement.UpdateValueAt;
}

} // namespace

AchievementsProviderBridge::AchievementsProviderBridge(IApiClientPlayer& api,
                                                       IPlayerInventory& playerInventory,
                                                       PromiseTimerRunner& timers, LogoutSignal& logoutSignal)
    : Store(timers), _api(api), _playerInventory(playerInventory) {
    ForgetSetupAfter(logoutSignal);
    // No timer of the ended session may go on to change or reload records. The empty reset time
    // cancels _reset as well, so all three deadlines are stopped here.
    logoutSignal.Subscribe(this, [this] {
        _nextChange.Cancel();
        _recount.Cancel();
        SetObjectivesResetAt({});
    });
}

Promise<OrderedMap<AchievementTypeEnum, Ref<Achievement>>> AchievementsProviderBridge::GetAllAchievments() {
    return WhenSetup([this] { return _allAchievements; });
}

Promise<Ref<Achievement>> AchievementsProviderBridge::GetAchievement(AchievementTypeEnum achievementType) {
    return WhenSetup([this, achievementType] {
        const Ref<Achievement>* achievement = _allAchievements.Find(achievementType);
        // An unknown type is an error, so callers never get an empty Ref for it.
        if (!achievement) throw Error("Achievement Doesn't Exsist!");
        return *achievement;
    });
}

Promise<bool> AchievementsProviderBridge::HasCheckedAchievement(AchievementTypeEnum achievementType) {
    return WhenSetup([this, achievementType] { return _checkedAchievements.contains(achievementType); });
}

Promise<std::optional<DateTime>> AchievementsProviderBridge::GetResetAt() {
    return WhenSetup([this] { return _objectivesResetAt; });
}

Promise<DateTime> AchievementsProviderBridge::GetActiveAt() {
    return WhenSetup([this] { return _objectivesActiveAt; });
}

// Replaces all that was held before. FinishSetup comes last, so that nobody who waits for the
// set-up is answered from half-filled fields.
void AchievementsProviderBridge::Setup(const Ref<PlayerAchievements>& playerAchievements) {
    const PlayerAchievements& record = *playerAchievements;
    SetObjectivePoints(record.TotalObjectivePoints, record.ObjectivePointsRequired);
    _allAchievements = record.CurrentAchievements;
    _objectivesActiveAt = record.ObjectivesActiveAt;
    // Built anew from the record, so a type that was only marked here and is missing from the
    // server's list counts as unchecked again.
    _checkedAchievements = {record.ObjectivesChecked.begin(), record.ObjectivesChecked.end()};
    SetObjectivesResetAt(record.ObjectivesResetAt);
    WaitForNextChange();
    FinishSetup();
}

Promise<> AchievementsProviderBridge::Setup() {
    // The recount and the reset also come through here, and both ignore the promise.
    return Reload([this] { return _api.Rewards.Get(); },
                  [this](const Ref<PlayerAchievements>& record) { Setup(record); });
}

Promise<> AchievementsProviderBridge::UpdateAchievement(AchievementTypeEnum achievementType,
                                                        const Ref<Achievement>& newAchievement) {
    return WhenSetup([this, achievementType, newAchievement] { Replace(achievementType, newAchievement); });
}

void AchievementsProviderBridge::Replace(AchievementTypeEnum achievementType,
                                         const Ref<Achievement>& newAchievement) {
    // An update can't add a type: which types exist is decided by the server's records alone.
    if (!_allAchievements.Contains(achievementType)) throw Error("No achievement to update!");
    // Stored before the event is raised, so that a listener who asks for the achievement gets the
    // new one.
    _allAchievements.Set(achievementType, newAchievement);
    RaiseLogged("AchievmentsProviderBridge.OnAchievementUpdated Failed! (UpdateAchievement)",
                OnAchievementUpdated, achievementType, newAchievement);
    if (newAchievement->IsCompleted()) OnCompleted(achievementType);
    // The replaced record may have been the one that the timer waited for, or the new one may now
    // be the earliest, so the choice is made afresh.
    WaitForNextChange();
}

// Decides who counts the points. With a reset time the whole record is loaded again through
// _recount, without one the points are added up from the records at hand.
void AchievementsProviderBridge::OnCompleted(AchievementTypeEnum achievementType) {
    // The server counts the points of objectives, one answer for all that end together.
    if (_objectivesResetAt)
        _recount.At(PalvoTime::UtcNow(), [this] { Setup(); });
    else
        SumObjectivePoints();
    AttributionEvents::Log("ObjectiveCompleted");
    AttributionEvents::Log("ObjectiveCompleted." + ToString(achievementType));
}

// Counts just the highest tier of each completed achievement. If one has 10 points at tier 1 and
// 30 at tier 2, and another has 20 at its single tier, the sum is 50.
void AchievementsProviderBridge::SumObjectivePoints() {
    int32_t points = 0;
    for (const auto& [type, achievement] : _allAchievements) {
        // For an empty range max_element gives the end, which must not be dereferenced, so records
        // without tiers are left out first.
        if (!achievement->IsCompleted() || achievement->TieredRewards.IsEmpty()) continue;
        // The projection compares the pairs by their tier alone, so the order of the entries in
        // the container doesn't matter.
        const auto& highest = *std::ranges::max_element(achievement->TieredRewards, {},
                                                        [](const auto& rewards) { return rewards.first; });
        for (const Resource& reward : highest.second)
            if (reward.ResourceType == ResourceItemTypeEnum::ObjectivePoint) points += reward.ResourceValue;
    }
    // The records tell the points earned but not the number required. That is taken from the item
    // in the inventory, because SetObjectivePoints writes both.
    _playerInventory.GetResourceItem(ResourceItemTypeEnum::ObjectivePoint)
        .Then(this, [this, points](const Resource& known) {
            return SetObjectivePoints(points, known.ResourceMaxCapacity);
        });
}

Promise<> AchievementsProviderBridge::SetObjectivePoints(int32_t points, int32_t required) {
    // The points live in the inventory as a resource whose maximum capacity is the number
    // required. This class keeps no copy of either.
    return _playerInventory.SetResourceItem({ResourceItemTypeEnum::ObjectivePoint, points, required});
}

void AchievementsProviderBridge::WaitForNextChange() {
    std::optional<std::pair<DateTime, AchievementTypeEnum>> next;
    for (const auto& [type, achievement] : _allAchievements) {
        const std::optional<DateTime> change = NextChangeOf(*achievement);
        // The comparison is strict, so of equal times the first found stays. With changes at
        // 10:05, 10:02 and 10:02 the second record is chosen; the third gets its turn when Advance
        // has ended in Replace, which calls this method again.
        if (change && (!next || *change < next->first)) next = {*change, type};
    }
    // Cancelled even if nothing comes next, or else an outdated timer could still advance a
    // record.
    _nextChange.Cancel();
    if (next) _nextChange.At(next->first, [this, type = next->second] { Advance(type); });
}

void AchievementsProviderBridge::Advance(AchievementTypeEnum achievementType) {
    // A copy is changed, since callers of the getters may hold the present record. Replace then
    // puts the copy in its place and tells the listeners.
    const auto advanced = std::make_shared<Achievement>(*_allAchievements.At(achievementType));
    if (advanced->UpdateValueAt) {
        // The sign of ValueToAdd is dropped: a TierValue of 7 and a ValueToAdd of -3 give 10.
        // Clearing UpdateValueAt makes sure that the amount is added once, as NextChangeOf would
        // otherwise find the same time again.
        advanced->TierValue += uint32_t(std::abs(advanced->ValueToAdd));
        advanced->UpdateValueAt.reset();
    }
    // A little in the past, so that everybody agrees that it is reached.
    if (advanced->CanCollectAt) advanced->CanCollectAt = PalvoTime::UtcNow() - TimeSpan::FromSeconds(2);
    Replace(achievementType, advanced);
}

// Field and timer change together here, so an empty time never leaves a reset pending.
void AchievementsProviderBridge::SetObjectivesResetAt(std::optional<DateTime> resetAt) {
    _objectivesResetAt = resetAt;
    _reset.Cancel();
    if (resetAt) _reset.AskForNext(*resetAt, [this] { ResetObjectives(); });
}

void AchievementsProviderBridge::ResetObjectives() {
    // The records are about to be replaced, and the Setup that takes the answer starts this timer
    // again.
    _nextChange.Cancel();
    _checkedAchievements.clear();
    Setup();
    // Listeners are told at once, without waiting for the promise of Setup.
    AnnounceReset();
}

void AchievementsProviderBridge::AnnounceReset() {
    RaiseLogged("AchievementsProviderBridge.OnAchievementsReset event failed to invoke!",
                OnAchievementsReset);
}

// Gives the paid command its steps: noting what the player owns, sending the request, and finding
// out whether the prize was paid. Whichever step yields the reward, the same code below takes it
// over.
Promise<Ref<CollectedReward>> AchievementsProviderBridge::CollectReward() {
    const auto send = [this](const AskForGains&) {
        return Changing(_api.Rewards.Put(RewardTypeEnum::None, RewardSourceTypeEnum::Achievement))
            .Then(this, [](const Ref<CollectedReward>& reward) {
                const Ref<GeneratedLootCrateItem>& prize = reward->GeneratedLootCrateItem;
                // An answer with neither resources nor items is treated as unreadable, so that it
                // can't pass for a collected prize.
                if (!prize || (prize->Resources.empty() && prize->Items.empty()))
                    throw UnreadableAnswerException("The answer lacks the prize");
                return reward;
            });
    };
    // The start of the objectives is captured now, because the Setup within FindReward overwrites
    // the field and the comparison needs the old value.
    const auto findOut = [this, activeAt = _objectivesActiveAt](const AskForGains& askForGains) {
        return FindReward(activeAt, askForGains);
    };
    return _collect
        .RunNoting(
            this, "", [this] { return NoteBelongings(this, _playerInventory); }, send, findOut)
        .Then(this, [this](const Ref<CollectedReward>& reward) {
            AttributionEvents::Log("ObjectiveRewardCollected");
            // The answer carries the new state of the objectives, so it is taken over much like a
            // fresh record, timers included. The checked types stay as they are.
            _objectivesActiveAt = reward->ObjectivesActiveAt;
            SetObjectivesResetAt(reward->ObjectivesResetAt);
            _allAchievements = reward->UpdatedAchievements;
            WaitForNextChange();
            return SetObjectivePoints(reward->TotalObjectivePoints, reward->ObjectivePointsRequired)
                .Catch(this, [](const std::exception&) {})
                .Then(this, [reward] { return reward; });
        });
}

// After the prize the next objectives begin later. They also do so with each day, which brings nothing.
Promise<std::optional<Ref<CollectedReward>>>
AchievementsProviderBridge::FindReward(DateTime activeAt, const AskForGains& askForGains) {
    using Found = std::optional<Ref<CollectedReward>>;
    return _api.Rewards.Get().Then(this, [this, activeAt,
                                          askForGains](const Ref<PlayerAchievements>& record) {
        Setup(record);
        // An unchanged start means no prize: if the objectives began at 08:00 when the request was
        // made and still do, the result is empty. A changed one proves nothing yet, so the gains
        // have to decide.
        if (record->ObjectivesActiveAt == activeAt) return Promise<Found>::Resolved(Found());
        return askForGains().Then(this, [this, record](const Ref<GeneratedLootCrateItem>& prize) -> Found {
            if (prize->Resources.empty() && prize->Items.empty()) return {};
            AnnounceReset(); // whoever asked for it may hear nothing of it any more
            // Puts together from the record and the gains what the answer to the request would
            // have brought, so CollectReward can go on as usual.
            return std::make_shared<CollectedReward>(
                CollectedReward{.ObjectivePointsRequired = record->ObjectivePointsRequired,
                                .TotalObjectivePoints = record->TotalObjectivePoints,
                                .ObjectivesActiveAt = record->ObjectivesActiveAt,
                                .ObjectivesResetAt = record->ObjectivesResetAt,
                                .GeneratedLootCrateItem = prize,
                                .UpdatedAchievements = record->CurrentAchievements});
        });
    });
}

Promise<>
AchievementsProviderBridge::CheckAchievements(const std::vector<AchievementTypeEnum>& achievementTypes) {
    // Marked here before the server is asked, so HasCheckedAchievement agrees at once. Types that
    // are given twice do no harm in a set.
    _checkedAchievements.insert(achievementTypes.begin(), achievementTypes.end());
    return _api.Objectives.Checked.Put(achievementTypes);
}

} // namespace Palvo
