#pragma once

#include "world/PlayerRoutes.h"

namespace LocalServer {

// Quests, the prize for the objectives of the day, and the daily reward of the builder pass.
void AddRewardRoutes(PlayerRoutes& routes);
std::vector<QuestItemProto> QuestsOf(SavedPlayer& player);
// A badge tells of each prize that begins to wait, and goes with the last of them.
void SettleQuests(SavedPlayer& player, DateTime now);
// Whoever comes back on another day finds a gift, which they take by dismissing its badge.
void WelcomeBack(const Call& call);
constexpr int32_t RunesForLoyalty = 10;

// Lets an objective of the player grow by itself, after so many seconds:
//     control/player?id=player-1&grow=TreasureFinder&by=2&in=10
// or gives them another one for today:
//     control/player?id=player-1&goal=TurretBuilder
void ControlRewards(const World& world, SavedPlayer& player, const Arguments& wishes, DateTime now);

} // namespace LocalServer
