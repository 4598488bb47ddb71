#pragma once

#include "api/records/inventory/InventoryItem.h"
#include "api/records/inventory/Resource.h"
#include "core/DateTime.h"
#include "core/OrderedMap.h"
#include "core/Ref.h"
#include "protocol/enumerations/Items.h"
#include "protocol/enumerations/Notifications.h"

#include <cstdint>
#include <optional>
#include <string>
#include <vector>

// Achievements, objectives, quests and daily rewards, and the banners that announce them.
namespace Palvo::inline Api::inline Poco {

// An achievement or an objective; its kind is the key under which it is kept.
struct Achievement {
    uint32_t CurrentTier = 0;
    uint32_t TierValue = 0;                                    // progress towards the next tier
    OrderedMap<uint32_t, uint32_t> TieredTasks;                // the progress that each tier takes
    OrderedMap<uint32_t, std::vector<Resource>> TieredRewards; // what each tier pays
    std::optional<DateTime> CanCollectAt;
    std::optional<DateTime> UpdateValueAt; // then the progress grows by ValueToAdd
    int32_t ValueToAdd = 0;
    uint32_t Priority = 0;
    uint32_t UpdatedPriority = 0; // after the pending change
    ValueTextTypeEnum ValueTextType{};

    bool CanCollect() const;
    bool IsMaxTier() const;
    bool IsCompleted() const; // with the last tier
};

struct DailyRewardData {
    RewardTypeEnum RewardType{};
    DateTime CanCollectAt;
    std::vector<Resource> ResourceRewards;
    std::optional<DateTime> ExpiresAt;
    uint32_t Priority = 0;
};

struct PlayerAchievements {
    OrderedMap<AchievementTypeEnum, Ref<Achievement>> CurrentAchievements;
    OrderedMap<RewardTypeEnum, Ref<DailyRewardData>> Rewards; // of subscriptions; one may be empty
    std::optional<DateTime> ObjectivesResetAt;
    DateTime ObjectivesActiveAt;
    int32_t TotalObjectivePoints = 0;
    int32_t ObjectivePointsRequired = 0; // for the objective prize
    std::vector<AchievementTypeEnum> ObjectivesChecked;
};

// A quest at its current tier.
struct QuestItem {
    QuestTypeEnum QuestType{};
    uint32_t Tier = 0;
    int32_t TierValue = 0;     // progress in this tier
    int32_t RequiredValue = 0; // the progress that completes it
    bool IsRewardClaimable = false;
    bool IsQuestMaxedOut = false;
    int32_t Order = 0;
    std::vector<Resource> ResourceRewards;
    std::vector<InventoryItem> ItemRewards;

    // The reward that stands for all: the first resource, else the first item.
    int32_t PrizeCount() const;
    ItemTypeEnum PrizeType() const;
};

struct QuestsRetrieve {
    std::vector<Ref<QuestItem>> Quests;
};

struct ClaimQuestRewardResponse {
    std::vector<Ref<QuestItem>> UpdatedQuests;
};

struct AchievementUnlockedBannerArgs {
    AchievementTypeEnum AchievementType{};
    uint32_t TierUnlocked = 0;
    int32_t ObjectivePointsRewarded = 0;
    bool ObjectivePrizeUnlocked = false;
    int32_t ObjectiveValueRequired = 0;
    ValueTextTypeEnum ValueTextType{};

    bool operator==(const AchievementUnlockedBannerArgs&) const = default;
};

struct BannerItem {
    BannerTypeEnum BannerType{};
    DateTime ShowBannerAt;
    std::string BannerId;
    AchievementUnlockedBannerArgs AchievementUnlocked;
    CallToActionTypeEnum CallToAction{};
};

} // namespace Palvo::inline Api::inline Poco

template <> struct std::hash<Palvo::AchievementUnlockedBannerArgs> {
    size_t operator()(const Palvo::AchievementUnlockedBannerArgs& args) const noexcept;
};
