#pragma once

#include "world/PlayerRoutes.h"

#include "protocol/enumerations/Notifications.h"

// What players can do today for the prize of the day.
namespace LocalServer {

constexpr i32 ObjectivePointsRequired = 60;

// The player's objectives, renewed if their day is over. Each day has some that they can reach with what they
// have; who is still in the tutorial has none.
SavedRewards& RewardsOf(const World& world, SavedPlayer& player, DateTime now);
i32 ObjectivePointsOf(const SavedRewards& rewards, DateTime now);
std::vector<RewardItemProto> ShownObjectives(const SavedRewards& rewards, DateTime now);

// The player has done what counts towards some, or has taken it back.
void CountObjective(SavedPlayer& player, AchievementTypeEnum type, i32 times = 1);
void CountBuilt(SavedPlayer& player, ParcelBuildingTypeEnum type);

// Brings the points that the objectives of the day have earned up to date.
void CountObjectivePoints(const Call& call);
// Those that have grown since.
std::vector<UpdatedAchievementProto> GrownObjectives(const SavedPlayer& before, const SavedPlayer& player,
                                                     DateTime now);
// Announces, once, those that are reached.
std::vector<BannerItemProto> TakeBanners(const Call& call);

} // namespace LocalServer
