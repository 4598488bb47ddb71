#include "player/Objectives.h"
#include "world/Calendar.h"
#include "world/Figures.h"

namespace LocalServer {
namespace {

constexpr i32 PointsOfObjective = 20;
constexpr size_t ObjectivesOfDay = 4;

struct Objective {
    AchievementTypeEnum Type;
    u32 Required;
    ParcelBuildingTypeEnum Builds; // who has as many as they may cannot reach it
    ItemTypeEnum RoomFor;          // nor who has no room for as many
};

// In the order in which players get them.
const std::vector<Objective>& Objectives() {
    static const auto objectives = ReadFigures<std::vector<Objective>>("Objectives");
    return objectives;
}

bool IsInReach(const Objective& objective, const SavedPlayer& player, DateTime now) {
    if (const BuildingKind* kind = FindKind(objective.Builds)) {
        const auto present = std::ranges::count(player.Buildings, u32(objective.Builds),
                                                &ParcelBuildingProto::ParcelBuildingType);
        return u32(present) + objective.Required <= MostAllowed(*kind, GreatHallLevel(player, now));
    }
    return std::ranges::none_of(player.Resources, [&](const TransactionProto& owned) {
        return owned.ResourceType == u32(objective.RoomFor) &&
               owned.ResourceValue + i32(objective.Required) > owned.MaxCapacityValue;
    });
}

PlayerAchievementProto Shown(const SavedObjective& objective, const SavedRewards& rewards, DateTime now) {
    PlayerAchievementProto shown;
    shown.CurrentTier = 1;
    shown.TierValue = objective.Reached;
    shown.TieredTasks = {{1, objective.Required}};
    shown.TieredRewards = {{1, {{u32(ItemTypeEnum::ObjectivePoint), PointsOfObjective, 0}}}};
    for (const SavedGrowth& growth : rewards.Growths) {
        if (growth.Objective != objective.Type) continue;
        if (growth.At <= now) {
            shown.TierValue += growth.By;
        } else {
            shown.UpdateValueAt = growth.At;
            shown.ValueToAdd = i32(growth.By);
        }
    }
    shown.TierValue = std::min(shown.TierValue, objective.Required);
    return shown;
}

} // namespace

SavedRewards& RewardsOf(const World& world, SavedPlayer& player, DateTime now) {
    if (!player.Rewards) player.Rewards.emplace();
    SavedRewards& rewards = *player.Rewards;
    if (rewards.ObjectivesResetAt > now || player.TutorialCheckpoint != LastCheckpoint) return rewards;
    rewards.Growths.clear();
    rewards.CheckedObjectives.clear();
    rewards.Objectives.clear();
    for (const Objective& objective : Objectives())
        if (rewards.Objectives.size() < ObjectivesOfDay && IsInReach(objective, player, now))
            rewards.Objectives.push_back({u32(objective.Type), objective.Required, 0});
    rewards.ObjectivesActiveAt = now;
    rewards.ObjectivesResetAt = EndOfDay(world, now);
    return rewards;
}

i32 ObjectivePointsOf(const SavedRewards& rewards, DateTime now) {
    i32 points = 0;
    if (rewards.ObjectivesActiveAt > now) return points;
    for (const SavedObjective& objective : rewards.Objectives)
        if (Shown(objective, rewards, now).TierValue >= objective.Required) points += PointsOfObjective;
    return points;
}

std::vector<RewardItemProto> ShownObjectives(const SavedRewards& rewards, DateTime now) {
    std::vector<RewardItemProto> shown;
    if (rewards.ObjectivesActiveAt > now) return shown;
    for (const SavedObjective& objective : rewards.Objectives) {
        RewardItemProto& item = shown.emplace_back();
        item.RewardType = objective.Type;
        item.SourceType = u32(RewardSourceTypeEnum::Achievement);
        item.AchievementData = Shown(objective, rewards, now);
    }
    return shown;
}

void CountObjective(SavedPlayer& player, AchievementTypeEnum type, i32 times) {
    if (!player.Rewards) return;
    for (SavedObjective& objective : player.Rewards->Objectives)
        if (objective.Type == u32(type)) objective.Reached = u32(std::max(0, i32(objective.Reached) + times));
}

void CountBuilt(SavedPlayer& player, ParcelBuildingTypeEnum type) {
    for (const Objective& objective : Objectives())
        if (objective.Builds == type) CountObjective(player, objective.Type);
}

void CountObjectivePoints(const Call& call) {
    for (TransactionProto& resource : call.Player.Resources)
        if (resource.ResourceType == u32(ItemTypeEnum::ObjectivePoint)) {
            resource.ResourceValue = ObjectivePointsOf(RewardsOf(call.Game, call.Player, call.Now), call.Now);
            resource.MaxCapacityValue = ObjectivePointsRequired;
        }
}

std::vector<UpdatedAchievementProto> GrownObjectives(const SavedPlayer& before, const SavedPlayer& player,
                                                     DateTime now) {
    std::vector<UpdatedAchievementProto> grown;
    if (!before.Rewards || !player.Rewards) return grown;
    for (const SavedObjective& objective : player.Rewards->Objectives) {
        const auto& known = before.Rewards->Objectives;
        const auto old = std::ranges::find(known, objective.Type, &SavedObjective::Type);
        if (old == known.end() || old->Reached == objective.Reached) continue;
        const PlayerAchievementProto shown = Shown(objective, *player.Rewards, now);
        UpdatedAchievementProto& update = grown.emplace_back();
        update.AchievementType = objective.Type;
        update.UpdatedValue = shown.TierValue;
        update.CurrentTier = shown.CurrentTier;
        update.UpdateValueAt = shown.UpdateValueAt;
        update.ValueToAdd = shown.ValueToAdd;
        update.TieredTasks = shown.TieredTasks;
        update.TieredRewards = shown.TieredRewards;
    }
    return grown;
}

std::vector<BannerItemProto> TakeBanners(const Call& call) {
    std::vector<BannerItemProto> banners;
    const DateTime now = call.Now;
    SavedRewards& rewards = RewardsOf(call.Game, call.Player, now);
    if (rewards.ObjectivesActiveAt > now) return banners;
    for (SavedObjective& objective : rewards.Objectives) {
        if (objective.IsAnnounced || Shown(objective, rewards, now).TierValue < objective.Required) continue;
        objective.IsAnnounced = true;
        BannerItemProto& banner = banners.emplace_back();
        banner.BannerId = "objective-" + std::to_string(objective.Type);
        banner.BannerType = u32(BannerTypeEnum::AchievementUnlocked);
        banner.ShowBannerAt = now;
        banner.AchievementUnlocked.emplace();
        banner.AchievementUnlocked->AchievementType = objective.Type;
        banner.AchievementUnlocked->TierUnlocked = 3; // the only one has all stars
        banner.AchievementUnlocked->ObjectivePointsRewarded = PointsOfObjective;
        banner.AchievementUnlocked->ObjectiveValueRequired = i32(objective.Required);
    }
    return banners;
}

} // namespace LocalServer
