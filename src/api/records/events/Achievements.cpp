/*
 * Works out the state of achievements and quests from their stored tiers, times and rewards, and
 * hashes the banner arguments. Nothing is cached, so an answer changes as soon as the fields or
 * the clock do.
 */
#include "api/records/events/Achievements.h"

#include "api/records/events/Rewards.h"
#include "foundation/PalvoTime.h"

#include <algorithm>

namespace Palvo::inline Api::inline Poco {

bool Achievement::CanCollect() const { return CanCollectAt && *CanCollectAt <= PalvoTime::UtcNow(); }

// True when no tier is numbered above CurrentTier, which also holds for an empty table.
bool Achievement::IsMaxTier() const {
    return std::all_of(TieredTasks.begin(), TieredTasks.end(),
                       [this](const auto& task) { return task.first <= CurrentTier; });
}

// With tiers 1, 2 and 3 taking 10, 20 and 50, only tier 3 with a value of 50 or more is complete.
// A current tier without an entry takes 1.
bool Achievement::IsCompleted() const {
    const uint32_t* required = TieredTasks.Find(CurrentTier);
    return IsMaxTier() && TierValue >= (required ? *required : 1);
}

int32_t QuestItem::PrizeCount() const { return FirstReward(ResourceRewards, ItemRewards).second; }

// A first reward with a count of 0 is reported as None, whatever its own type.
ItemTypeEnum QuestItem::PrizeType() const {
    const auto [type, count] = FirstReward(ResourceRewards, ItemRewards);
    return count ? type : ItemTypeEnum::None;
}

} // namespace Palvo::inline Api::inline Poco

// Covers the six fields that the defaulted operator== compares, so equal arguments hash alike; a
// new field belongs in the list below too.
size_t std::hash<Palvo::AchievementUnlockedBannerArgs>::operator()(
    const Palvo::AchievementUnlockedBannerArgs& args) const noexcept {
    uint32_t hash = 17;
    // Adding 23 keeps a field of 0 from turning the whole product into 0.
    for (const uint32_t field :
         {uint32_t(args.AchievementType), args.TierUnlocked, uint32_t(args.ObjectivePointsRewarded),
          uint32_t(args.ObjectivePrizeUnlocked), uint32_t(args.ObjectiveValueRequired),
          uint32_t(args.ValueTextType)})
        hash *= field + 23;
    return hash;
}
